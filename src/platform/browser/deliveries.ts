import { logInfo } from "~/base/log";
import type { Delivery, Platform } from "~/platform/platform";

/** The service worker receives them (`public/service_worker.js`). */
export const listenToDeliveries: Platform["listenToDeliveries"] = (listener) => {
  const { serviceWorker } = navigator;
  const take = ({ data }: MessageEvent<Delivery>) => listener(data);
  serviceWorker.addEventListener("message", take);
  workerAsk().catch((error) => logInfo(`nothing comes from outside: ${error}`));
  return () => serviceWorker.removeEventListener("message", take);
};

async function workerAsk(): Promise<void> {
  await navigator.serviceWorker.register("./service_worker.js");
  const { active } = await navigator.serviceWorker.ready;
  active?.postMessage("listening");
}
