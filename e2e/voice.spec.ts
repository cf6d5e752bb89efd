/*
 * Records voice messages by pressing and holding a button, and plays them in another member's
 * chat. Where the finger is lifted decides what becomes of a recording: sent at once, dropped, or
 * opened in a dialog to be heard first. `press` begins a recording, `speak` holds it until the
 * counter is far enough and then lifts, and `touch` lifts too early. As playback is short, `noted`
 * has the page itself keep every change of an attribute, and the tests read that list afterwards.
 */
import type { Locator, Page } from "@playwright/test";
import { fingersOn } from "./fingers";
import { expect, test } from "./fixtures";
import { heldUp } from "./held_up";
import { button } from "./on_screen";
import { openChat } from "./open_chat";
import { people } from "./person";
import { reads } from "./toasts";

test.use({ permissions: ["microphone"] });

test("Ann speaks, and Bob listens", async ({ server, ann, bob }) => {
  await Promise.all([openChat(ann, people.bob.name), openChat(bob, people.ann.name)]);
  const { page } = ann;
  await page.getByRole("button", { name: "语音" }).click();

  // Four presses follow, of which two become messages: one is too short, one is dropped, one is
  // sent at once, and one is sent from the dialog.
  await touch(page);
  await speak(page, 0, dropped);
  await speak(page, 2);
  await speak(page, 2, heardFirst);
  const play = page.getByRole("button", { name: "播放", exact: true });
  // Must listen before the click, or the change to "暂停" could be missed.
  const labels = await noted(play, "aria-label");
  await play.click();
  await expect.poll(labels).toEqual(["暂停", "播放"]);
  await expect(page.getByRole("dialog"), "it begins anew").not.toContainText("00:00");
  await page.getByRole("button", { name: "发送" }).last().click();

  const clips = bob.page.getByRole("button", { name: "[语音]" });
  await expect(clips).toHaveCount(2);
  const playing = await noted(clips, "aria-pressed");
  // One that comes only while he speaks himself would be heard in what he says.
  const late = heldUp();
  // Holds back the address of the clip, so that Bob is sure to be recording when it arrives.
  server.interfere("fileDownloadUrlGet", { until: late.until });
  await clips.nth(1).click();
  await expect(clips.nth(1)).toHaveAttribute("data-awaited");
  await button(bob.page, "语音").click();
  await press(bob.page);
  late.goOn();
  await expect(clips.nth(1)).not.toHaveAttribute("data-awaited");
  await bob.page.mouse.move(dropped.x, dropped.y);
  await bob.page.mouse.up();
  // Still empty: the clip that came late has not begun to play, neither during the recording nor
  // after it was dropped.
  expect(await playing()).toEqual([]);

  // Lasts until the empty setting below lifts it, after which the same clip must load on a new
  // tap.
  server.interfere("fileDownloadUrlGet", { fail: 500 });
  await clips.nth(0).click();
  await reads(bob.page, "加载失败");
  server.interfere("fileDownloadUrlGet", {});
  await clips.nth(0).click();
  // Each note gives the state of both clips, so "true false" means that the first plays alone.
  // Tapping the second must turn this into "false true".
  await expect.poll(playing).toContain("true false");
  await clips.nth(1).click();
  await expect.poll(playing).toContain("false true");
  await expect
    .poll(async () => (await playing()).at(-1), "it comes to its end")
    .toBe("false false");
});

test("what is being said when the page is left goes nowhere", async ({ server, ann }) => {
  await openChat(ann, people.bob.name);
  const { page } = ann;
  await page.getByRole("button", { name: "语音" }).click();
  await press(page);
  await ann.setVisibility("hidden");
  await expect(page.getByText("松开 结束")).toBeHidden();
  // The finger is lifted only after the page was hidden and the recording ended, so this must not
  // send anything.
  await page.mouse.up();
  await ann.setVisibility("visible");
  // A later message that does arrive gives the check its end: had the abandoned one been sent, two
  // would be counted.
  await speak(page, 2);
  await expect(page.getByRole("button", { name: "[语音]" })).toHaveCount(1);
  await expect.poll(() => server.asked("msgSend")).toHaveLength(1);
});

test("the microphone hears only while one finger holds the button", async ({ ann }) => {
  const { page } = ann;
  await page.clock.install();
  await openChat(ann, people.bob.name);
  await page.getByRole("button", { name: "语音" }).click();
  const speakButton = button(page, "长按 说话");
  // A trial waits until the button can be clicked but does not press it. It comes before the clock
  // is paused, since from then on time moves only through `runFor`.
  await speakButton.click({ trial: true }); // it glides in
  await page.clock.pauseAt(Date.now() + 60_000);
  // The first finger leaves in the very moment that the microphone is asked for, before anything is drawn.
  const opened = await page.evaluateHandle(() => {
    const opened: MediaStreamTrack[] = [];
    const { mediaDevices } = navigator;
    const open = mediaDevices.getUserMedia.bind(mediaDevices);
    let finger: PointerEvent | undefined;
    addEventListener("pointerdown", (event) => {
      finger = event;
    });
    mediaDevices.getUserMedia = async (wish) => {
      // The microtask runs once the code that asked has finished, yet before the next drawing. The
      // old event serves as the settings of the new one, so both carry the same pointer id.
      queueMicrotask(() => finger?.target?.dispatchEvent(new PointerEvent("pointerup", finger)));
      const stream = await open(wish);
      opened.push(...stream.getTracks());
      return stream;
    };
    return opened;
  });
  // The handle points to the live array in the page, so each poll reads the present state of the
  // tracks, including ones added since.
  const microphones = () => opened.evaluate((tracks) => tracks.map(({ readyState }) => readyState));
  const fingers = await fingersOn(speakButton);

  await fingers(1);
  await fingers(2);
  await fingers(0);
  await page.clock.runFor(1000);
  await fingers(1);
  await page.clock.runFor(300);
  await reads(page, "说话时间太短");
  // A single entry means that one track was opened over all these touches, and "ended" that it was
  // stopped again.
  await expect.poll(microphones, "two taps side by side have opened none").toEqual(["ended"]);
  await fingers(0);
});

/** Where the finger is lifted. */
const dropped = { x: 100, y: 500 };
/**
 * Lifting here opens the dialog instead of sending. The tests read this constant only when they
 * run, after the whole module is loaded, so it may stand below them.
 */
const heardFirst = { x: 300, y: 500 };

/** Notes what an attribute of these says from now on, since a short clip is soon over. */
async function noted(elements: Locator, name: string): Promise<() => Promise<readonly string[]>> {
  await elements.first().waitFor();
  const notes = await elements.first().evaluateHandle(
    (_, { elements, name }) => {
      // This array stays in the page and grows there; the function returned below fetches a copy
      // at each call. Changes made together reach the observer together and give one note, in
      // which the values of all elements are joined by spaces.
      const notes: string[] = [];
      const note = () =>
        notes.push(elements.map((each) => (each as Element).getAttribute(name)).join(" "));
      const watch = new MutationObserver(note);
      for (const each of elements) watch.observe(each, { attributeFilter: [name] });
      return notes;
    },
    { elements: await elements.elementHandles(), name },
  );
  return () => notes.jsonValue();
}

/** Presses for less than a second. Only the page itself is sure to be quick enough. */
async function touch(page: Page): Promise<void> {
  await page.getByRole("button", { name: "长按 说话" }).evaluate((button) => {
    new MutationObserver((_, watch) => {
      if (!document.querySelector("[data-pressing]")) return;
      // Stops at the first press, so that the finger is lifted once and later presses are left
      // alone.
      watch.disconnect();
      button.dispatchEvent(new PointerEvent("pointerup", { bubbles: true, pointerId: 1 }));
    }).observe(document, { subtree: true, attributeFilter: ["data-pressing"] });
  });
  await page.getByRole("button", { name: "长按 说话" }).hover();
  await page.mouse.down();
  await reads(page, "说话时间太短");
  // The page has only been told of a lifted finger. The real mouse button is still down and must
  // come up before the next press.
  await page.mouse.up();
}

async function speak(page: Page, seconds: number, end?: { x: number; y: number }): Promise<void> {
  await press(page);
  // For 2 this matches "2″" to "9″" and any two digits, so a count that has run past 2 before it
  // is looked at still passes. `seconds` must be a single digit, because it begins a character
  // range.
  const least = new RegExp(`^([${seconds}-9]|\\d\\d)″$`); // it counts on meanwhile
  await page.locator("[data-pressing]").getByText(least).waitFor();
  if (end) await page.mouse.move(end.x, end.y);
  await page.mouse.up();
}

async function press(page: Page): Promise<void> {
  await page.getByRole("button", { name: "长按 说话" }).hover();
  await page.mouse.down();
  // Returns only once the page shows that it is recording, so callers can move or lift the mouse
  // right away.
  await page.getByText("松开 结束").waitFor();
}
