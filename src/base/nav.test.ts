/*
 * Drives a `NavStack` by taps, the back key and calls, and reads the outcome as one line of entry
 * names, lowest first. What `show` opens has its kind for a name. The stack itself changes at
 * once, so names can be checked right after a call. Listeners hear only after the turn, so those
 * checks must wait for it.
 */
import { expect, test, vi } from "vitest";
import { NavStack } from "./nav";

type AnyPages = Record<string, { answer: (result: string) => void }>;

/** Opens "/home", "/chat" and so on, one above the other. */
function stackOf(...names: string[]) {
  const nav = new NavStack<AnyPages>();
  for (const name of names) nav.push(name);
  return nav;
}

const names = (nav: NavStack<AnyPages>) => nav.entries.map((entry) => entry.name).join(" ");

test("a page that closes after a wait takes only itself away", async () => {
  const nav = stackOf("/home", "/photos");
  const photos = nav.push("/photos/preview");
  nav.push("/photos/edit");

  nav.close(photos.id, "beach.jpg");

  expect(names(nav)).toBe("/home /photos /photos/edit");
  expect(await photos.result).toBe("beach.jpg");
});

test("the first page stays when asked to close", () => {
  const nav = stackOf("/home");
  nav.back();
  expect(names(nav)).toBe("/home");
});

test("a second tap doesn't open a page twice, also when a dialog covers it", async () => {
  const nav = stackOf("/home", "/photos");
  nav.show("dialog", {});
  // `topPage` looks past the dialog, so the page counts as open. The new entry is ended without
  // joining the stack, and its result is `undefined`.
  const second = nav.push("/photos");
  expect(names(nav)).toBe("/home /photos dialog");
  expect(await second.result).toBeUndefined();

  // The first tap opens, since `{ of: "Bob" }` differs from the `{}` of the open page. The second
  // finds equal arguments and opens nothing.
  for (const _ of ["first tap", "second tap"]) nav.push("/photos", { of: "Bob" }, { again: true });
  expect(names(nav)).toBe("/home /photos dialog /photos");
});

test("going back to a page ends all that lay above it, and nothing when it isn't open", async () => {
  const nav = stackOf("/home", "/chat", "/chat/setting");
  const question = nav.show("dialog", {});

  nav.popUntil("/login");
  expect(names(nav)).toBe("/home /chat /chat/setting dialog");

  nav.popUntil("/chat");
  expect(names(nav)).toBe("/home /chat");
  expect(await question.result).toBeUndefined();
});

test("the back key asks the rule of what lies on top", () => {
  const nav = stackOf("/home", "/chat");
  const stay = vi.fn();
  const dialog = nav.show("dialog", { onBack: stay });

  nav.back();
  expect(stay).toHaveBeenCalledOnce();
  expect(names(nav)).toBe("/home /chat dialog");

  // `close` doesn't ask `onBack`, so the dialog goes and the next back key reaches the chat.
  nav.close(dialog.id);
  nav.back();
  expect(names(nav)).toBe("/home");
});

test("a page's controller is one for all who ask, and ends with the page", () => {
  const ended = vi.fn();
  class Account {
    dispose = ended;
  }
  const nav = stackOf("/login", "/login/setting");
  const login = nav.find("/login");

  expect(login?.controller(Account)).toBe(login?.controller(Account));
  nav.replaceAll("/home");
  expect(ended).toHaveBeenCalledOnce();
});

test("listeners hear once of a turn that closes one page and opens another", async () => {
  const nav = stackOf("/home", "/chat");
  // Lets the notice of the two opening pushes pass, so that what is heard comes from the calls
  // below.
  await Promise.resolve();
  const heard = vi.fn();
  nav.listen(heard);

  nav.popUntil("/home");
  nav.push("/contact");
  await Promise.resolve();
  expect(heard).toHaveBeenCalledOnce();
});

test("calls lie above all pages and what was open before, and beneath what they ask themselves", async () => {
  const nav = stackOf("/home");
  nav.show("sheet", {});
  const ring = nav.show("ring", {});
  const call = nav.show("call", {});
  nav.show("dialog", {});
  // The call opened after the ring but goes in beneath it, as its floor is lower. The dialog has
  // no floor and lands on the top entry, the ring.
  expect(names(nav)).toBe("/home sheet call ring dialog");

  // Takes the dialog along, since that lies directly on the ring. The popup then belongs to the
  // call, and the chat page slips in beneath both.
  nav.closeCall(ring);
  nav.show("popup", {});
  nav.push("/chat");
  expect(names(nav)).toBe("/home sheet /chat call popup");

  nav.popUntil("/home");
  nav.replaceAll("/login");
  expect(names(nav)).toBe("/login call popup");
  nav.closeCall(call);
  expect(names(nav)).toBe("/login");
});

test("one goes on using what lies beneath a call that floats", () => {
  const nav = stackOf("/home", "/chat");
  const stay = vi.fn();
  const call = nav.show("call", { onBack: stay });
  nav.back();
  expect(stay).toHaveBeenCalledOnce();

  // `top` skips what floats, so the dialog lands on the chat and the back key no longer reaches
  // `stay`.
  nav.float(call, true);
  nav.show("dialog", {});
  expect(names(nav)).toBe("/home /chat dialog call");
  for (const _ of ["the dialog", "the chat", "the home stays"]) nav.back();
  expect(names(nav)).toBe("/home call");
});
