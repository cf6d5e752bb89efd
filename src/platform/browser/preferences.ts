/*
 * Keeps preferences in `localStorage`, where a missing key reads as undefined.
 */
import type { Preferences } from "~/platform/platform";

export const browserPreferences: Preferences = {
  read: (key) => localStorage.getItem(key) ?? undefined,
  write(key, text) {
    try {
      localStorage.setItem(key, text);
      return true;
    } catch {
      return false; // full, or forbidden by the user
    }
  },
  remove: (key) => localStorage.removeItem(key),
  listen(listener) {
    // Storage events reach only other windows than the one that wrote; their key is null when
    // everything was cleared.
    const tell = ({ key }: StorageEvent) => key !== null && listener(key);
    addEventListener("storage", tell);
    return () => removeEventListener("storage", tell);
  },
};
