/*
 * Drives `PagedLoading` against a pretended server of 65 names and checks what it shows and where
 * each load began. Tests change `people` and `isDown` between calls, so it matters when `load`
 * reads them: rows are taken as it is asked, success or failure is settled a microtask later.
 * `delayMs(0)` lets those microtasks run, follow-up loads included. The last two tests bring timed
 * loads of their own.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { delayMs } from "~/base/delay";
import { PagedLoading } from "./paged_loading";

/** What the server has, and what it was asked. */
let people: string[];
let asked: number[];
let isDown: boolean;
let list: PagedLoading<string>;

beforeEach(() => {
  people = Array.from({ length: 65 }, (_, index) => `p${index}`);
  asked = [];
  isDown = false;
  list = new PagedLoading(
    (person) => person,
    () => {},
  );
});

async function load(begin: bigint, limit: bigint) {
  asked.push(Number(begin));
  const items = people.slice(Number(begin), Number(begin + limit));
  const hasMore = Number(begin) + items.length < people.length;
  await undefined;
  return isDown
    ? ({ ok: false, reason: "服务器繁忙" } as const)
    : ({ ok: true, value: { items, hasMore } } as const);
}

async function begin() {
  list.begin(load);
  await delayMs(0);
}

async function more() {
  list.state.loadMore();
  list.state.loadMore(); // each movement of a finger asks again
  await delayMs(0);
}

test("a list comes page by page, each once", async () => {
  await begin();
  // `begin` took the first page; two rounds bring 30 and 5 rows, and the other two find `hasMore`
  // false.
  for (let times = 0; times < 4; times++) await more();
  expect(asked).toEqual([0, 30, 60]);
  expect(list.state.items).toEqual(people);
  expect(list.state.hasMore).toBe(false);
});

test("a page that fails leaves the others, and comes with another try", async () => {
  isDown = true;
  await begin();
  expect(list.state).toMatchObject({ items: undefined, failure: { reason: "服务器繁忙" } });
  isDown = false;
  list.state.failure?.retry();
  expect(list.state).toMatchObject({ isLoading: true, isTriedAgain: true });
  await delayMs(0);

  isDown = true;
  await more();
  // The failure of the round before blocks this one, hence a single 30 below.
  await more();
  expect(asked).toEqual([0, 0, 30]);
  expect(list.state.items).toHaveLength(30);
  isDown = false;
  list.state.failure?.retry();
  await delayMs(0);
  expect(list.state).toMatchObject({ items: people.slice(0, 60), failure: undefined });
});

test("while others come and go nobody stands there twice, and a reload keeps all that shows", async () => {
  await begin();
  // Row 30 is now p29, which shows already; its key keeps it from standing there twice.
  people.unshift("new");
  await more();
  expect(list.state.items).toEqual(people.slice(1, 60));

  people = ["newest", ...people.filter((person) => person !== "p3")];
  list.state.reload();
  expect(list.state.items).toContain("p3");
  await delayMs(0);
  expect(list.state.items).not.toContain("p3");
  expect(list.state.items, "one may be reading the last one").toContain("p58");
  // 59 rows show, so 59 are asked for; "newest" and "new" among them raise the goal to 61, and a
  // second load from 59 brings p58.
  expect(asked, "as much as shows comes at once").toEqual([0, 30, 0, 59]);
});

test("while a list changes all the time it shows each load, and one more after the last change", async () => {
  await begin();
  for (const person of ["a", "b", "c"]) {
    people.unshift(person);
    // The first call starts a load; the next two only mark one more as due.
    list.state.reload();
  }
  people.unshift("d");
  await delayMs(0);
  // "a" pushes p29 into a further load from 30, so just those from 0 count: the beginning, the
  // first reload and the one that was due.
  expect(asked.filter((begin) => begin === 0)).toHaveLength(3);
  expect(list.state.items?.slice(0, 5)).toEqual(["d", "c", "b", "a", "p0"]);
  expect(list.state.isLoading).toBe(false);
});

test("a change during a load that fails comes with the next try", async () => {
  await begin();
  isDown = true;
  list.state.loadMore();
  people.unshift("new");
  // A load is on its way, so this only marks a reload as due; `retry` then starts from 0 instead
  // of 30.
  list.state.reload();
  await delayMs(0);
  expect(list.state.items).toEqual(people.slice(1, 31));
  isDown = false;
  list.state.failure?.retry();
  await delayMs(0);
  expect(list.state).toMatchObject({ items: people.slice(0, 60), failure: undefined });
});

test("what was asked last counts, and typing asks once it pauses", async () => {
  const searched: string[] = [];
  const search = (text: string, answerMs: number) => async () => {
    searched.push(text);
    await delayMs(answerMs);
    return { ok: true, value: { items: [text], hasMore: false } } as const;
  };
  list.begin(search("all", 0));
  await delayMs(20);
  list.begin(search("a", 200), 300);
  await delayMs(400); // its answer is still on the way
  list.begin(search("ab", 0), 300);
  // Clears the timer of "ab", which is therefore never searched.
  list.begin(search("abc", 0), 300);
  await delayMs(200);
  expect(list.state).toMatchObject({ items: ["all"], listNumber: 1 });
  await vi.waitFor(() => {
    expect(list.state).toMatchObject({ items: ["abc"], listNumber: 2 });
  });
  expect(searched).toEqual(["all", "a", "abc"]);
});

test("that there is nothing is said of one text alone", async () => {
  const search = (items: string[], answerMs: number) => async () => {
    await delayMs(answerMs);
    return { ok: true, value: { items, hasMore: false } } as const;
  };
  list.begin(search([], 0), 0);
  await delayMs(20);
  // A pause of 0 asks at once, yet unlike no pause at all it keeps the last items.
  list.begin(search([], 50), 0);
  await delayMs(20);
  expect(list.state.items, "no blinking while answers come quickly").toEqual([]);
  await delayMs(500);
  expect(list.state).toMatchObject({ items: [], isLoading: false });
  list.begin(search(["found"], 1000), 0);
  // An empty list from before is cleared after 300 ms if the load is still waiting.
  await delayMs(500);
  expect(list.state.items, "nobody knows yet").toBeUndefined();
  await vi.waitFor(() => expect(list.state.items).toEqual(["found"]));
});
