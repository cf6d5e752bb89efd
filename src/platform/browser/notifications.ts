import type { Platform } from "~/platform/platform";
import { serviceWorkerGet } from "./service_worker";

/** They belong to the service worker, which hears of a tap also when no page is open. */
export const browserNotifications: Pick<Platform, "notificationShow" | "notificationsClear"> = {
  async notificationShow({ tag, title, body, link, newsId, rings }) {
    if (window.Notification?.permission !== "granted") return;
    const registration = await serviceWorkerGet();
    if (!registration?.active) return;
    // Without `renotify` only the first one with a tag would be heard.
    const sound = { silent: !rings, renotify: rings };
    const options = { tag, body, icon: "./logo.png", data: { link, newsId }, ...sound };
    await navigator.locks.request("notifications", async () => {
      const [shown] = await registration.getNotifications({ tag });
      const isTold = newsId ? shown?.data.newsId === newsId || (await isPageInView()) : !shown;
      if (!isTold) await registration.showNotification(title, options);
    });
  },

  async notificationsClear(tag) {
    const registration = await serviceWorkerGet();
    const shown = await registration?.getNotifications(tag ? { tag } : undefined);
    for (const notification of shown ?? []) notification.close();
  },
};

/** Each page of the app holds it as long as it is in view, so that the others know. */
const viewLock = "in view";

async function isPageInView(): Promise<boolean> {
  const { held } = await navigator.locks.query();
  return held?.some(({ name }) => name === viewLock) ?? false;
}

function viewLockHold(): void {
  if (document.visibilityState !== "visible") return;
  void navigator.locks?.request(viewLock, { mode: "shared" }, untilHidden);
}

async function untilHidden(): Promise<void> {
  while (document.visibilityState === "visible") {
    await new Promise((change) =>
      document.addEventListener("visibilitychange", change, { once: true }),
    );
  }
}

document.addEventListener("visibilitychange", viewLockHold);
viewLockHold();
