import { expect, test } from "vitest";
import { BoundedQueue } from "./bounded_queue";

/**
 * Takes steps like "put a" and "take" without waiting for any of them to be done. The answer says what
 * was done after each: "a+" was put, "a-" was taken, "closed" failed.
 */
async function run(capacity: number, steps: string): Promise<string> {
  const queue = new BoundedQueue<string>(capacity);
  const outcomes: string[][] = [];
  const tell = (outcome: string) => void outcomes.at(-1)?.push(outcome);
  const tellFailure = ({ message }: Error) => tell(message);
  for (const step of steps.split(", ")) {
    outcomes.push([]);
    const [verb, item = ""] = step.split(" ");
    if (verb === "put") queue.put(item).then(() => tell(`${item}+`), tellFailure);
    else if (verb === "take") queue.take().then((taken) => tell(`${taken}-`), tellFailure);
    else queue.close();
    await new Promise((resolve) => setTimeout(resolve));
  }
  return outcomes.map((done) => done.sort().join(" ") || "-").join(", ");
}

test.each([
  // One place is a lock: b has it once a gave it back.
  [1, "put a, put b, take, take", "a+, -, a- b+, b-"],
  [2, "put a, put b, put c, take, take, take", "a+, b+, -, a- c+, b-, c-"],
  [1, "take, take, put a, put b", "-, -, a+ a-, b+ b-"],
  [0, "put a, take, take, put b", "-, a+ a-, -, b+ b-"],
  [1, "put a, put b, close, take, put c, close", "a+, -, closed, closed, closed, -"],
  [1, "take, close", "-, closed"],
])("with room for %i: %s", async (capacity, steps, outcomes) => {
  expect(await run(capacity, steps)).toBe(outcomes);
});
