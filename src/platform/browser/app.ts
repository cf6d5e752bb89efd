import { logInfo } from "~/base/log";
import type { Platform } from "~/platform/platform";

/** The app among the others on the device. */
export const browserApp: Pick<
  Platform,
  | "exit"
  | "openInBrowser"
  | "copyText"
  | "badgeSet"
  | "landscapeAllow"
  | "screenTurn"
  | "stayAwake"
  | "screenshotsAllow"
  | "listenToNetwork"
  | "networkKind"
  | "freeNameTake"
  | "inTurn"
  | "listenToEnd"
  | "listenToLeaving"
  | "isInForeground"
  | "listenToForeground"
> = {
  exit() {
    window.close();
    location.replace("about:blank"); // a tab that the user opened can't be closed from within
  },

  openInBrowser(url) {
    // Another app takes what isn't of the web, and this page stays; a new one would stay empty.
    if (/^(https?|ftp):/i.test(url)) window.open(url, "_blank", "noopener,noreferrer");
    else location.assign(url);
  },

  async copyText(text) {
    try {
      await navigator.clipboard.writeText(text);
      return true;
    } catch {
      return copyBySelection(text); // pages without https have no clipboard
    }
  },

  badgeSet(count) {
    // Only an installed app has an icon to put it on.
    navigator.setAppBadge?.(count).catch(() => logInfo("this device shows no badge"));
  },

  landscapeAllow(allowed) {
    Promise.resolve(document.fullscreenElement && document.exitFullscreen())
      .then(() => screenLock(allowed ? "any" : "portrait"))
      .catch(() => logInfo("this device turns its screen as it likes"));
  },

  // Browsers do it only while a page fills the screen, and computers without a touchscreen never.
  screenTurn:
    document.fullscreenEnabled && "lock" in screen.orientation && navigator.maxTouchPoints > 0
      ? (to) => document.documentElement.requestFullscreen().then(() => screenLock(to))
      : undefined,

  stayAwake() {
    let isOver = false;
    let lock: WakeLockSentinel | undefined;
    const end = () => void lock?.release();
    const begin = async () => {
      if (isOver || !isInForeground()) return;
      lock = await navigator.wakeLock?.request("screen"); // some browsers have none
      if (isOver) end();
    };
    // The browser lets the screen go dark again whenever the app leaves the view.
    const keep = () => begin().catch(() => logInfo("this device turns its screen off as it likes"));
    void keep();
    document.addEventListener("visibilitychange", keep);
    return () => {
      isOver = true;
      document.removeEventListener("visibilitychange", keep);
      end();
    };
  },

  /** No web page can know or forbid it. */
  screenshotsAllow() {},

  listenToNetwork(listener) {
    const tell = () => listener(navigator.onLine);
    addEventListener("online", tell);
    addEventListener("offline", tell);
    return () => {
      removeEventListener("online", tell);
      removeEventListener("offline", tell);
    };
  },

  networkKind() {
    const { connection } = navigator as Navigator & { connection?: { readonly type?: string } };
    if (!navigator.onLine) return "none";
    return connection?.type === "cellular" ? "mobile" : "wifi";
  },

  async freeNameTake(names, signal) {
    const free: string[] = [];
    for (const name of names) {
      const isFree = await new Promise<boolean>((resolve, fail) => {
        const take = (lock: Lock | null) => {
          resolve(lock !== null);
          return lock && free.length === 0 ? whenAborted(signal) : undefined;
        };
        navigator.locks.request(name, { ifAvailable: true }, take).catch(fail);
      });
      if (isFree) free.push(name);
    }
    return free;
  },

  inTurn: (name, task) => navigator.locks.request(name, task),

  listenToEnd(listener) {
    const tell = ({ persisted }: PageTransitionEvent) => persisted || listener();
    addEventListener("pagehide", tell);
    return () => removeEventListener("pagehide", tell);
  },

  // It also comes for a link that another app takes, and for a download.
  listenToLeaving(listener) {
    addEventListener("beforeunload", listener);
    return () => removeEventListener("beforeunload", listener);
  },

  isInForeground,

  listenToForeground(listener) {
    const tell = () => listener(isInForeground());
    document.addEventListener("visibilitychange", tell);
    return () => document.removeEventListener("visibilitychange", tell);
  },
};

async function screenLock(to: "any" | "landscape" | "portrait"): Promise<void> {
  const orientation = screen.orientation as ScreenOrientation & {
    lock?(to: string): Promise<void>;
  };
  await orientation?.lock?.(to);
}

function isInForeground(): boolean {
  return document.visibilityState === "visible";
}

function whenAborted(signal: AbortSignal): Promise<void> {
  return new Promise((resolve) => {
    if (signal.aborted) resolve();
    signal.addEventListener("abort", () => resolve(), { once: true });
  });
}

function copyBySelection(text: string): boolean {
  const field = document.createElement("textarea");
  field.value = text;
  field.style.position = "fixed";
  document.body.append(field);
  field.select();
  const copied = document.execCommand("copy");
  field.remove();
  return copied;
}
