/** While a session runs, the device hands things to the app, and tells the member of news. */
import { openUrl } from "~/actions/open_url";
import { type Delivery, platform } from "~/platform";
import { isSessionRunning } from "~/store/entries/lookup";
import { storeEffect } from "~/store/store_effect";
import { notificationPermissionRequest } from "~/widgets/permission/notification_permission";

export function outsideWatch(): void {
  storeEffect(isSessionRunning, (isRunning) => {
    if (!isRunning) return;
    const deliveriesEnd = platform.listenToDeliveries(deliveryTake);
    // Browsers want a tap before they ask.
    addEventListener("click", notificationPermissionAsk, { once: true });
    return () => {
      deliveriesEnd();
      removeEventListener("click", notificationPermissionAsk);
    };
  });
}

async function deliveryTake(delivery: Delivery): Promise<void> {
  if (delivery.kind === "tap") return void openUrl(delivery.link, { isFromOutside: true });
  const { sharedContentTake } = await import("./shared_content");
  await sharedContentTake(delivery);
}

/** Whoever has refused isn't asked again. */
async function notificationPermissionAsk(): Promise<void> {
  if ((await platform.permissionState("notifications")) !== "prompt") return;
  await notificationPermissionRequest();
}
