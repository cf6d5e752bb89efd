import { openChat } from "../e2e/open_chat";
import type { Bench, Figure } from "./tools/bench";
import { textLatency } from "./tools/text_latency";

/** From Enter on one phone to the text on the other's screen, beside two pages that do nothing else. */
export default async function* messageLatency(bench: Bench): AsyncIterable<Figure> {
  const server = await bench.server();
  const ann = await bench.phone({ server, hasTouch: false }); // else Enter begins a new line
  const bob = await bench.phone({ owner: "bob", server });
  await openChat(ann, bob.name);
  await openChat(bob, ann.name);
  await ann.page.getByRole("textbox", { name: "输入消息" }).focus();
  const figures = await textLatency({
    writer: ann,
    reader: bob,
    page: "/chat",
    event: "keydown",
    send: ({ keyboard }) => keyboard.press("Enter"),
  });
  yield { name: "from Enter to the other's screen", ...figures, unit: "ms" };
}
