/*
 * Checks that what Ann's page puts into localStorage doesn't turn up on Bob's phone.
 */
import { expect, test } from "./fixtures";

test("two people side by side each have a phone and storage of their own", async ({ ann, bob }) => {
  await ann.page.goto("/");
  await ann.page.evaluate(() => localStorage.setItem("owner", "ann"));
  await bob.page.goto("/");
  expect(await bob.page.evaluate(() => localStorage.length)).toBe(0);
});
