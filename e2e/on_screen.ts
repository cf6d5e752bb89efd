/** Where things are on a phone's screen. */
import type { Page } from "@playwright/test";

export const onPage = (page: Page, name: string) => page.locator(`[data-page='${name}']`);
/** The same once it has come to rest. */
export const pageAtRest = (page: Page, name: string) =>
  page.locator(`[data-page='${name}']:not([data-moving])`);
export const button = (page: Page, name: string) => page.getByRole("button", { name, exact: true });
export const toast = (page: Page) => page.getByRole("alert").last();
/** Notes what toasts say from now on, for a page that may be too busy to be looked at while they show. */
export async function toastsNote(page: Page): Promise<() => Promise<readonly string[]>> {
  const texts = await page.evaluateHandle(() => {
    const texts: string[] = [];
    const note = () => {
      for (const { textContent } of document.querySelectorAll("[role=alert]")) {
        texts.push(textContent ?? "");
      }
    };
    new MutationObserver(note).observe(document.body, { subtree: true, childList: true });
    return texts;
  });
  return () => texts.jsonValue();
}

/** Taps a button, on the page on top when others have one too. */
export const tap = (page: Page, name: string) => button(page, name).last().click();
/** Chooses from a sheet. A tap would first scroll one that still glides in, and so close it. */
export const chooseIn = (page: Page, entry: string) => button(page, entry).dispatchEvent("click");
