/** What toasts tell. Each shows only for a moment, so whatever appears is noted from the beginning on. */
import { expect, type Page } from "@playwright/test";

declare global {
  /** Hands a test what a toast says. */
  var toastTell: ((text: string) => void) | undefined;
}

const toldOn = new WeakMap<Page, string[]>();

/** What they have said since the last one that was read here. */
export const unreadToasts = (page: Page): string[] => toldOn.get(page) ?? [];

/** Call it before the page opens anything. */
export async function toastsNote(page: Page): Promise<void> {
  const told: string[] = [];
  toldOn.set(page, told);
  await page.exposeFunction("toastTell", (text: string) => {
    told.push(text.replace(/\s+/g, " ").trim());
  });
  await page.addInitScript(() => {
    if (location.pathname.startsWith("/e2e/lab")) return; // it may show no screen, and tells of them itself
    const seen = new WeakSet<Element>();
    new MutationObserver(() => {
      const toast = document.querySelector("[role=alert] > *");
      if (!toast || seen.has(toast)) return;
      seen.add(toast);
      globalThis.toastTell?.(toast.textContent ?? "");
    }).observe(document, { subtree: true, childList: true });
  });
}

/** Waits until a toast has said this since the last one that was read here. */
export async function reads(page: Page, text: string | RegExp): Promise<void> {
  const told = unreadToasts(page);
  const wanted = typeof text === "string" ? text : expect.stringMatching(text);
  const look = { message: "what toasts have said", intervals: [50] };
  await expect.poll(() => told, look).toContainEqual(wanted);
  const place = told.findIndex((said) =>
    typeof text === "string" ? said === text : text.test(said),
  );
  told.splice(0, place + 1);
}
