/** A page without screens. Tests reach the real rooms through `window.lab`. */
import * as rooms from "./rooms";

export type Lab = typeof rooms;

declare global {
  interface Window {
    lab: Lab;
  }
}

window.lab = rooms;

rooms.base.listenToToast(() => {
  const { message } = rooms.base.currentToast() ?? {};
  if (message !== undefined) globalThis.toastTell?.(message);
});
