/*
 * Times a text from the click that sends it in a meeting's chat until the other member sees it.
 * Ann starts the meeting, bob joins by the id she got, and both open the chat before `textLatency`
 * looks for that page and begins its rounds.
 */
import { begin } from "../e2e/member";
import { tap } from "../e2e/on_screen";
import type { Bench, Figure } from "./tools/bench";
import { textLatency } from "./tools/text_latency";

/** From "发送" in the chat of a meeting to the other's screen, beside two pages that do nothing else. */
export default async function* meetingChat(bench: Bench): AsyncIterable<Figure> {
  const server = await bench.server();
  const ann = await bench.phone({ server });
  const bob = await bench.phone({ owner: "bob", server });
  for (const phone of [ann, bob]) {
    await begin(phone);
    await phone.lab(async ({ screens }) => void (await screens.show()));
  }
  const rtcRoomId = await ann.lab(({ calls }) => calls.meetingStart());
  await bob.lab(({ calls }, id) => calls.meetingJoin(id), rtcRoomId);
  for (const { page } of [ann, bob]) await tap(page, "聊天");
  // `textLatency` types with the bare keyboard and picks no field, so the caret must already be
  // here.
  await ann.page.getByRole("textbox", { name: "输入消息" }).focus();
  const figures = await textLatency({
    writer: ann,
    reader: bob,
    page: "/meeting/sidebar/chat",
    event: "click",
    // This has to cause the `event` named above, because each round's clock starts at it.
    send: (page) => tap(page, "发送"),
  });
  yield { name: "from a meeting's 发送 to the other's screen", ...figures, unit: "ms" };
}
