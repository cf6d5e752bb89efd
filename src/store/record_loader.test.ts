import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { RecordLoader } from "./record_loader";

beforeEach(() => vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const ids = (count: number) => Array.from({ length: count }, (_, i) => `c${i}`);

/** A server that knows "c0", "c1" … and answers after 100 ms, and the loader that asks it. */
function serverAndLoader() {
  const server = { calls: [] as string[], isDown: false, busy: 0, busiest: 0 };
  const state = new Map<string, string>();
  const loader = new RecordLoader<string>(
    (id) => state.get(id),
    async (asked, fullInfo) => {
      server.calls.push(`${asked.length > 3 ? asked.length : asked}${fullInfo ? " full" : ""}`);
      server.busiest = Math.max(server.busiest, ++server.busy);
      await new Promise((answer) => setTimeout(answer, 100));
      server.busy--;
      if (server.isDown) return;
      const known = asked.filter((id) => id.startsWith("c"));
      for (const id of known) state.set(id, `record of ${id}`);
      loader.came(known);
    },
  );
  return { server, loader };
}

test("what is asked for within 10 ms goes in calls of 50, each id once, and all get their answer", async () => {
  const { server, loader } = serverAndLoader();
  const all = loader.fetch(ids(120));
  const one = loader.fetch(["c7"]);
  await vi.advanceTimersByTimeAsync(50);
  const late = loader.fetch(["c110", "c7"]);
  await vi.advanceTimersByTimeAsync(200);

  expect(server.calls).toEqual(["50", "50", "20"]);
  expect(await one).toEqual(["record of c7"]);
  expect(await late).toEqual(["record of c110", "record of c7"]);
  expect((await all)?.length).toBe(120);
});

test("a record is fresh for three minutes, unless it is asked for anew or whole", async () => {
  const { server, loader } = serverAndLoader();
  const fetched = async (...args: Parameters<typeof loader.fetch>) => {
    const before = server.calls.length;
    const answer = loader.fetch(...args);
    await vi.advanceTimersByTimeAsync(110);
    return [await answer, ...server.calls.slice(before)];
  };
  const record = ["record of c1"];
  expect(await fetched(["c1"])).toEqual([record, "c1"]);
  await vi.advanceTimersByTimeAsync(179_000);
  expect(await fetched(["c1"])).toEqual([record]);
  expect(await fetched(["c1"], { fullInfo: true })).toEqual([record, "c1 full"]);
  expect(await fetched(["c1"], { force: true })).toEqual([record, "c1"]);

  await vi.advanceTimersByTimeAsync(181_000);
  server.isDown = true;
  expect(await fetched(["c1"])).toEqual([record, "c1"]); // better old than nothing
  expect(await fetched(["c1"])).toEqual([record, "c1"]);
});

test("without all its records a fetch gives nothing, and asks again next time", async () => {
  const { server, loader } = serverAndLoader();
  for (const asked of [
    ["c1", "gone"],
    ["c1", "gone"],
    ["c1", ""],
  ]) {
    const answer = loader.fetch(asked);
    await vi.advanceTimersByTimeAsync(110);
    expect(await answer).toBeUndefined();
  }
  expect(server.calls).toEqual(["c1,gone", "gone"]);
});

test("thousands of ids keep four calls busy, and what is asked for last comes first", async () => {
  const { server, loader } = serverAndLoader();
  void loader.fetch(ids(1000));
  await vi.advanceTimersByTimeAsync(50);
  void loader.fetch(["c2000"]);
  await vi.advanceTimersByTimeAsync(100);
  expect(server.busiest).toBe(4);
  expect(server.calls[4]).toBe("c2000");
});
