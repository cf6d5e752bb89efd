/*
 * Checks how overviewOf decides what may stand while several lists load, and that its retry
 * reaches the failed ones. Each case in the table spells three lists as words, which are looked up
 * in `kinds` and compared with the expected overview.
 */
import { expect, test } from "vitest";
import { overviewOf } from "./overview_of";

const kinds = {
  some: { items: ["one"], isLoading: false, isTriedAgain: false },
  none: { items: [], isLoading: false, isTriedAgain: false },
  awaited: { isLoading: true, isTriedAgain: false },
  failed: { isLoading: false, isTriedAgain: false, failure: { reason: "服务器繁忙", retry() {} } },
  again: { isLoading: true, isTriedAgain: true },
};

/**
 * Expected while nothing can stand yet; it has no failure.
 */
const wait = { shows: "wait" };
const failed = { shows: "wait", failure: { reason: "服务器繁忙" } };
/**
 * There are three lists in each case, so a count of 3 means that none is awaited: stand(2) expects
 * more to come, stand(3) does not.
 */
const stand = (count: number) => ({ shows: "kinds", count, isMoreAwaited: count < 3 });

test.each([
  ["awaited awaited awaited", wait],
  ["awaited some some", wait], // they would move when the first comes
  ["some awaited some", stand(1)],
  ["some none awaited", stand(2)],
  ["some some some", stand(3)],
  ["none none some", stand(3)],
  ["none awaited none", wait],
  ["none none none", { shows: "nothing" }],
  ["failed some awaited", stand(2)],
  ["again some awaited", stand(2)], // it has its place
  ["again some some", stand(3)],
  ["again none none", wait],
  ["none failed none", failed],
])("%s", (found, shown) => {
  const lists = found.split(" ").map((kind) => kinds[kind as keyof typeof kinds]);
  const overview = overviewOf(lists);
  expect(overview).toMatchObject(shown);
  // toMatchObject lets extra fields pass, so a failure that should not be there has to be ruled
  // out on its own.
  expect("failure" in overview).toBe("failure" in shown);
});

test("another try looks for all that failed, and for nothing else", () => {
  const tried: string[] = [];
  const failing = (name: string) => ({
    ...kinds.failed,
    failure: { retry: () => void tried.push(name) },
  });
  // A list without failure lies between the two, to show that it is skipped and the order is kept.
  const overview = overviewOf([failing("users"), kinds.none, failing("messages")]);
  if (overview.shows === "wait") overview.failure?.retry();
  expect(tried).toEqual(["users", "messages"]);
});
