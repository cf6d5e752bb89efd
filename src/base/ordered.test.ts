/*
 * Checks with short real delays that `inOrder` keeps the order of handing in, and that `oneByOne`
 * never overlaps tasks.
 */
import { expect, test } from "vitest";
import { delayMs } from "./delay";
import { inOrder, oneByOne } from "./ordered";

test("quick work waits for the slow work before it, and a failure holds up nobody", async () => {
  const events: string[] = [];
  const handOn = inOrder<string>(
    (result) => events.push(result),
    (error) => events.push(String(error)),
  );
  handOn(delayMs(20).then(() => "slow"));
  // Fails at once, yet is reported only after the slow result, 20 ms later.
  handOn(Promise.reject(new Error("broken")));
  handOn(Promise.resolve("quick"));
  await delayMs(40);
  expect(events).toEqual(["slow", "Error: broken", "quick"]);
});

test("tasks never run at the same time, and each has its own outcome", async () => {
  let running = 0;
  const inTurn = oneByOne();
  const outcomes = await Promise.allSettled(
    [3, 2, 1].map((ms) =>
      inTurn(async () => {
        if (++running > 1) throw new Error("not alone");
        await delayMs(ms);
        // Counts down before the throw, or the broken task would make the next one fail too.
        running--;
        if (ms === 2) throw new Error("broken");
        return ms;
      }),
    ),
  );
  expect(outcomes.map(({ status }) => status)).toEqual(["fulfilled", "rejected", "fulfilled"]);
});
