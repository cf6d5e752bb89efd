/*
 * Compares scrolling through the same chat without and with a call above it, as shares of late
 * frames. The chat is written through the server before either phone begins. The run without a
 * call comes first and is the floor; then the call is set up, left for the pages below, and the
 * chat is scrolled again.
 */
import { begin } from "../e2e/member";
import { onPage } from "../e2e/on_screen";
import { textMsg } from "../server/testing/messages";
import type { Bench, Figure } from "./tools/bench";
import { lateFrames } from "./tools/late_frames";

const msgCount = 1000;

/** Reading a chat below a call with a moving picture, on a phone whose processor is four times slower than ours. */
export default async function* floatingCall(bench: Bench): AsyncIterable<Figure> {
  const server = await bench.server();
  const ann = await bench.phone({ server, slowdown: 4 });
  const bob = await bench.phone({ owner: "bob", server });
  const writer = server.as(bob.phoneNumber);
  const { chatId } = (await writer.privateCreateOrGet({ userId: ann.userId })).chat;
  for (let i = 1; i <= msgCount; i++) {
    // Lengths vary so that rows differ in height: message 8 repeats the phrase eight times,
    // message 9 not at all.
    await writer.msgSend({ chatId, ...textMsg(`第 ${i} 条，${"说来话长".repeat(i % 9)}`) });
  }
  await Promise.all([begin(ann), begin(bob)]);
  await ann.lab(async ({ screens }) => void (await screens.show()));

  // Starts and ends on the home page, so it can run once before the call and once during it.
  const scrolled = async () => {
    await onPage(ann.page, "/home").getByRole("button", { name: "李四", exact: true }).tap();
    await ann.page.locator("[data-page='/chat']:not([data-moving])").waitFor();
    const late = await lateFrames(ann.page, { times: 50, distance: 500 });
    await ann.page.goBack();
    await ann.page.locator("[data-page='/chat']").waitFor({ state: "detached" });
    return late;
  };
  const floor = await scrolled();
  await ann.lab(({ calls }, userId) => calls.call(userId), bob.userId);
  await bob.lab(({ calls }) => calls.answer({ isAccepted: true }));
  await Promise.all([ann, bob].map((phone) => phone.lab(({ calls }) => calls.speak())));
  await ann.page.locator("video").first().waitFor();
  // Going back leaves the call running, and the button that returns to it shows that the pages
  // below are in reach again.
  await ann.page.goBack();
  await ann.page.getByRole("button", { name: "返回通话" }).waitFor();
  const value = await scrolled();
  yield { name: "frames over 33 ms in a chat below a call", value, floor, unit: "%" };
}
