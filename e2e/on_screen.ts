/** Where things are on a phone's screen. */
import type { Page } from "@playwright/test";

export const onPage = (page: Page, name: string) => page.locator(`[data-page='${name}']`);
export const button = (page: Page, name: string) => page.getByRole("button", { name, exact: true });
export const toast = (page: Page) => page.getByRole("alert").last();
