/*
 * Checks how a change in the stack of open entries becomes layers that move, settle and go. Each
 * row of the table lets one stack come to rest, moves it to a second one and compares the layers
 * from the bottom up. Entries are matched by identity, so both stacks must draw them from the same
 * map.
 */
import { expect, test } from "vitest";
import { NavEntry } from "~/base/nav";
import { layersMoved, layersSettled, withOpenCalls } from "./layers";

const entries = new Map<string, NavEntry>();

/** "home chat ?sure": two pages and a dialog above them. A name always means the same entry. */
function stack(names: string): NavEntry[] {
  return names.split(" ").map((name) => {
    const entry = entries.get(name) ?? new NavEntry(name[0] === "?" ? "dialog" : "page", name, {});
    entries.set(name, entry);
    return entry;
  });
}

// A star marks a layer on its way; one that is "under" without a star is no longer drawn.
test.each([
  ["a page opens", "home", "home chat", "home:under* chat:here*"],
  ["a page closes", "home chat", "home", "home:here* chat:away*"],
  ["lower pages stay hidden", "home chat user", "home chat", "home:under chat:here* user:away*"],
  ["a dialog leaves its page in view", "home", "home ?sure", "home:here ?sure:here*"],
  [
    "one page takes the place of another",
    "home chat",
    "home user",
    "home:under chat:under* user:here*",
  ],
  [
    "a dialog goes by itself as a page opens",
    "home ?sure",
    "home chat",
    "home:under* ?sure:away* chat:here*",
  ],
  ["all is replaced", "home chat", "login", "home:under chat:under* login:here*"],
])("%s", (_, before, after, expected) => {
  // Layers that start from nothing all count as moving. Settling them first means that a star can
  // stem from the second change alone.
  const settled = layersSettled(layersMoved([], stack(before)), stack(before));
  const moved = layersMoved(settled, stack(after));

  const text = moved.map(
    ({ entry, place, moving }) => `${entry.name}:${place}${moving ? "*" : ""}`,
  );
  expect(text.join(" ")).toBe(expected);
  expect(layersSettled(moved, stack(after)).map((layer) => layer.entry)).toEqual(stack(after));
});

test("a phone rings, and falls silent, while the code of a page is on its way", () => {
  const [home, chat] = stack("home chat");
  const ring = new NavEntry("ring", "ring", {});
  if (!home || !chat) throw new Error("nothing is open");

  // The page is open too but has to wait; the ring goes in at once, above what shows.
  expect(withOpenCalls([home], [home, chat, ring])).toEqual([home, ring]);
  expect(withOpenCalls([home, ring], [home, chat])).toEqual([home]);
  const shown = [home, chat];
  // Home alone is open, yet a closed page is no call, so the very same array comes back and React
  // sees no new state.
  expect(withOpenCalls(shown, [home])).toBe(shown);
});
