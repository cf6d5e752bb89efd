/** Where things are on a phone's screen. */
import type { Page } from "@playwright/test";

export const onPage = (page: Page, name: string) => page.locator(`[data-page='${name}']`);
/** The same once it has come to rest. */
export const pageAtRest = (page: Page, name: string) =>
  page.locator(`[data-page='${name}']:not([data-moving])`);
export const button = (page: Page, name: string) => page.getByRole("button", { name, exact: true });
export const toast = (page: Page) => page.getByRole("alert").last();

/** Whatever one does waits until sheets and dialogs rest. A tap on one that glides in would scroll it, and so close it. */
export const glidesAwait = (page: Page) =>
  page.addLocatorHandler(page.locator("[data-moving] [role=dialog]").first(), async () => {});

/** Taps a button, on the page on top when others have one too. */
export const tap = (page: Page, name: string) => button(page, name).last().click();
