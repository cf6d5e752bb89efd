/*
 * Takes three timings of a very large state in the page of a single phone. The state has to be
 * filled before the first of them. Each figure is yielded once it is measured, so the runner can
 * print it before the next begins.
 */
import type { Bench, Figure } from "./tools/bench";

/** Changes of a state that holds 20,000 users, 5,000 chats and 100,000 messages. */
export default async function* store(bench: Bench): AsyncIterable<Figure> {
  const phone = await bench.phone();
  await phone.lab(({ bigOrganisation }) => bigOrganisation.fill());
  yield {
    name: "a push into another chat, with 600 views",
    value: await phone.lab(({ bigOrganisation }) => bigOrganisation.pushMs(600)),
    unit: "ms",
  };
  yield {
    name: "a page of 300 messages",
    value: await phone.lab(({ bigOrganisation }) => bigOrganisation.pageMs(300)),
    unit: "ms",
  };
  yield {
    name: "a chat moves to the top of the list",
    value: await phone.lab(({ bigOrganisation }) => bigOrganisation.reorderMs()),
    unit: "ms",
  };
}
