import { logInfo } from "~/base/log";
import type { NotificationTap, Platform, SharedContent } from "~/platform/platform";
import { formRead } from "./form_read";
import { serviceWorkerGet, serviceWorkerRegister } from "./service_worker";

/** As the service worker keeps them (`public/service_worker.js`). */
export type KeptDelivery = NotificationTap | { readonly kind: "share"; readonly form: Blob };

export const listenToDeliveries: Platform["listenToDeliveries"] = (listener) => {
  const { serviceWorker } = navigator;
  if (!serviceWorker) return () => {}; // private windows of some browsers have none
  const ask = async () => (await serviceWorkerGet())?.active?.postMessage(undefined);
  const take = async ({ data }: MessageEvent<KeptDelivery | undefined>) => {
    if (!data) return ask(); // there is something
    listener(data.kind === "share" ? await contentOf(data.form) : data);
  };
  serviceWorker.addEventListener("message", take);
  void ask(); // what came while no page was open
  serviceWorkerRegister().catch((error) => logInfo(`no service worker: ${error}`));
  return () => serviceWorker.removeEventListener("message", take);
};

/** The fields are named by the manifest. */
async function contentOf(form: Blob): Promise<SharedContent> {
  const parts = await formRead(form);
  const texts = parts.filter(({ fileName }) => fileName === undefined);
  const text = (await Promise.all(texts.map(({ content }) => content.text()))).filter(Boolean);
  const files = parts.flatMap(({ fileName, type, content }) =>
    fileName === undefined ? [] : new File([content], fileName, { type }),
  );
  return { kind: "share", text: text.join("\n"), files };
}
