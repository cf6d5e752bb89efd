import { logInfo } from "~/base/log";
import type { Delivery, Platform } from "~/platform/platform";

/** The service worker receives them (`public/service_worker.js`). */
export const listenToDeliveries: Platform["listenToDeliveries"] = (listener) => {
  const { serviceWorker } = navigator;
  const ask = async () => (await serviceWorker.ready).active?.postMessage(undefined);
  const take = ({ data }: MessageEvent<Delivery | undefined>) => (data ? listener(data) : ask());
  serviceWorker.addEventListener("message", take);
  serviceWorker
    .register("./service_worker.js")
    .then(ask)
    .catch((error) => logInfo(`the system can't deliver anything: ${error}`));
  return () => serviceWorker.removeEventListener("message", take);
};
