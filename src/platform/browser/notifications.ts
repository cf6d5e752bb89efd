import type { Platform } from "~/platform/platform";

/** They belong to the service worker, which hears of a tap also when no page is open. */
export const browserNotifications: Pick<Platform, "notificationShow" | "notificationsClear"> = {
  async notificationShow({ tag, title, body, link }) {
    if (window.Notification?.permission !== "granted") return;
    const registration = await navigator.serviceWorker.ready;
    // Without `renotify` only the first one with a tag would be heard.
    const options = { tag, body, icon: "./logo.png", data: { link }, renotify: true };
    await registration.showNotification(title, options);
  },

  async notificationsClear() {
    const registration = await navigator.serviceWorker?.getRegistration();
    for (const notification of (await registration?.getNotifications()) ?? []) notification.close();
  },
};
