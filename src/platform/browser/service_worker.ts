/**
 * The only address of which the service worker hears: there the manifest has other apps share. Were the whole app in
 * its scope, each call to the server would wait until it is awake.
 */
const scope = "./?share";

export async function serviceWorkerRegister(): Promise<void> {
  const { serviceWorker } = navigator;
  const registration = await serviceWorker.register("./service_worker.js", { scope });
  // Phones that had the app before have one for all of it. What lies around the app may have its own.
  const { href: app } = new URL("./", location.href);
  const former = await serviceWorker.getRegistration(app);
  if (former?.scope === app) await former.unregister();
  await registration.update(); // browsers look by themselves when a page in the scope opens, and none does
}

/** Nothing until it has been registered, nor in private windows of some browsers. */
export const serviceWorkerGet = async () => navigator.serviceWorker?.getRegistration(scope);
