/*
 * Chooses pictures through the browser's file dialog and follows them through the app's picker
 * until they are sent. Since each picture has a width of its own, the widths in the server's
 * requests tell which pictures went and in which order. One test covers a long list and the limit
 * of nine, the other adding pictures, failing preview threads and changes made in the preview.
 */
import type { Page } from "@playwright/test";
import type { LocalServer } from "../server";
import { everywhere, paint } from "../server/demo/painter";
import { chooseFiles } from "./choose_files";
import { expect, test } from "./fixtures";
import { openChat } from "./open_chat";
import { swipe } from "./swipe";

const button = (page: Page, name: string) => page.getByRole("button", { name, exact: true });

/** Each is a pixel wider than the one before. The last ones are the newest. */
const pictures = Array.from({ length: 200 }, (_, index) => ({
  name: `${index}.png`,
  mimeType: "image/png",
  buffer: paint(100 + index, [{ shape: everywhere, color: "#c02040" }]),
}));

/** Those of the pictures that were sent. */
const sentWidths = (server: LocalServer) =>
  server.asked("msgSend").map(({ msgContent: { body } }) => {
    // Other kinds of messages count as 0, so that they spoil the comparison instead of being
    // passed over.
    return body.case === "image" ? Number(body.value.image.imageWidth) : 0;
  });

test("of 200 pictures nine arrive in the order in which they were selected", async ({
  server,
  ann,
  bob,
}) => {
  const { page } = ann;
  const picker = page.locator("[data-page='/media/picker']");
  await openChat(ann, bob.name);
  await button(page, "更多").tap();
  const asked = page.waitForEvent("filechooser");
  await button(page, "相册").tap();
  await asked;
  // Stands for a dialog that was closed without a choice, for which the browser sends this event
  // to the input.
  await page.locator("input[type=file]").dispatchEvent("cancel");
  await expect(picker, "there is nothing to choose from").toHaveCount(0);
  await chooseFiles(button(page, "相册"), pictures);
  const rows = picker.getByRole("listitem");
  // The list announces 21 rows at first and 41 once its end has been reached, so it grows in
  // pieces.
  await expect(rows.first()).toHaveAttribute("aria-setsize", "21");
  const picture = (index: number) => page.getByRole("checkbox", { name: `${index}.png` });
  // Deliberately in no order of age or name, so that sorting by either would be noticed.
  const wanted = [192, 196, 188, 199, 194, 185, 197, 190, 198];
  for (const index of wanted) await picture(index).tap();
  await expect(picture(195), "nine are enough").toBeDisabled();
  await rows.last().scrollIntoViewIfNeeded();
  await expect(rows.first(), "more has come before its end").toHaveAttribute("aria-setsize", "41");
  await button(page, "确定 (9)").tap();
  // Number 192 is 292 pixels wide, so the widths begin with 292, 296 and 288.
  await expect.poll(() => sentWidths(server)).toEqual(wanted.map((index) => 100 + index));
});

test("what was just chosen is selected, and can be looked at before it goes", async ({
  server,
  ann,
  bob,
}) => {
  const { page } = ann;
  // The network comes back just now: the first threads that make previews find no script.
  await ann.context.addInitScript(() => {
    const { Worker } = globalThis;
    let begun = 0;
    // Only threads named "previews" are counted, because `&&` stops before the increment for the
    // rest. The first two get a script that doesn't exist, and from the third on the real one is
    // loaded.
    globalThis.Worker = class extends Worker {
      constructor(url: string | URL, options?: WorkerOptions) {
        super(options?.name === "previews" && ++begun < 3 ? "/missing.js" : url, options);
      }
    };
  });
  await openChat(ann, bob.name);
  await button(page, "更多").tap();
  await chooseFiles(button(page, "相册"), pictures.slice(0, 2));
  await expect(button(page, "确定 (2)")).toBeEnabled();
  // Both previews appear although the first threads have failed, so the app has to try again with
  // new ones.
  await expect(page.getByRole("listitem").locator("img")).toHaveCount(2);
  await chooseFiles(button(page, "添加"), pictures.slice(2, 3));
  await expect(button(page, "确定 (3)")).toBeEnabled();
  await button(page, "预览").last().tap();

  const preview = page.locator("[data-page='/media/picker/preview']:not([data-moving])");
  await preview.getByRole("checkbox", { name: "0.png" }).tap();
  await swipe(page, [350, 400], [50, 400]);
  const second = preview.getByRole("checkbox", { name: "1.png" });
  // The first tap takes "1.png" out and the one below selects it again, which puts it behind
  // "2.png". With "0.png" taken out before, the widths are 102 and then 101.
  await second.tap();
  await expect(second, "a tap right after a swipe counts").not.toBeChecked();
  await second.tap();
  await preview.getByRole("button", { name: "确定 (2)" }).tap();
  await expect.poll(() => sentWidths(server)).toEqual([102, 101]);
});
