import type { NavStack } from "../base/nav";

/**
 * What the device does for the app, and all that the rest of the code knows of it. One folder holds
 * what each device makes of it; what a device can't do is the nearest honest thing or nothing.
 */
export interface Platform {
  readonly preferences: Preferences;
  /** Posts past the browser and its rules for foreign servers; missing where there is no such way. */
  readonly post?: (request: PostRequest) => Promise<Uint8Array<ArrayBuffer>>;
  /** From now on the device's back key acts on what lies open. */
  backKeyConnect(nav: NavStack): void;
}

export interface PostRequest {
  readonly url: string;
  readonly headers: Readonly<Record<string, string>>;
  readonly body: Uint8Array<ArrayBuffer>;
  readonly timeoutMs: number;
}

/** Small texts that outlive the app, by key. */
export interface Preferences {
  read(key: string): string | undefined;
  /** False when the device refused, for example because it is full. */
  write(key: string, text: string): boolean;
  remove(key: string): void;
}
