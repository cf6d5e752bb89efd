import { expect, test } from "./fixtures";

test("a script that got into the page from outside doesn't run", async ({ ann }) => {
  await ann.openFirstTime();
  await ann.page.evaluate(() => {
    const script = document.createElement("script");
    script.textContent = "window.hasRun = true";
    document.body.append(script);
  });
  expect(await ann.page.evaluate("window.hasRun")).toBeUndefined();
  // Whatever the policy forbids fails a test; here it is wanted.
  expect(ann.uncaughtErrors.splice(0)).toHaveLength(1);
});
