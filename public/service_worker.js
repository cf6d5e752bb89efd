/**
 * Takes what the system has for the app, also while no page of it is open, and keeps it until one asks.
 * It keeps no copy of the app itself, which would outlive an update.
 */

/** @import { KeptDelivery } from "~/platform/browser/deliveries" */

const worker = /** @type {ServiceWorkerGlobalScope} */ (/** @type {unknown} */ (self));

worker.addEventListener("install", () => void worker.skipWaiting());

// Other apps share by sending a form to the address that the manifest names. On phones that had an earlier version
// the calls to the server come here too, until the app has been closed once.
worker.addEventListener("fetch", (event) => {
  const { method, url } = event.request;
  if (method === "POST" && new URL(url).search === "?share") {
    event.respondWith(shareTake(event.request));
  }
});

/** @param {Request} request */
async function shareTake(request) {
  try {
    await keep({ kind: "share", form: await request.blob() });
  } catch {
    await keep({ kind: "share", form: new Blob() }); // too large for the device; the app says so
  }
  return Response.redirect("./", 303);
}

worker.addEventListener("notificationclick", (event) => {
  event.notification.close();
  event.waitUntil(tapTake(event.notification.data.link));
});

/** @param {string} link */
async function tapTake(link) {
  await keep({ kind: "tap", link });
  const [page] = await worker.clients.matchAll({ type: "window", includeUncontrolled: true });
  if (!page) return worker.clients.openWindow("./");
  page.postMessage(undefined); // it asks for what there is, if it listens
  return page.focus();
}

// A page listens.
worker.addEventListener("message", (event) => {
  event.waitUntil(keptGive(event.source));
});

/** @param {ExtendableMessageEvent["source"]} page */
async function keptGive(page) {
  const kept = await inKept((deliveries) => {
    const all = deliveries.getAll();
    deliveries.clear();
    return all;
  });
  for (const delivery of kept) page?.postMessage(delivery);
}

/**
 * Any website can send something too, so only the latest of each kind has a place.
 * @param {KeptDelivery} delivery
 */
async function keep(delivery) {
  await inKept((deliveries) => deliveries.put(delivery, delivery.kind));
}

/**
 * @template T
 * @param {(deliveries: IDBObjectStore) => IDBRequest<T>} act
 * @returns {Promise<T>} once it is on the disk
 */
function inKept(act) {
  return new Promise((resolve, reject) => {
    const opening = indexedDB.open("deliveries");
    opening.onupgradeneeded = () => opening.result.createObjectStore("kept");
    opening.onerror = () => reject(opening.error);
    opening.onsuccess = () => {
      const transaction = opening.result.transaction("kept", "readwrite");
      const request = act(transaction.objectStore("kept"));
      transaction.oncomplete = () => resolve(request.result);
      transaction.onabort = () => reject(transaction.error);
    };
  });
}
