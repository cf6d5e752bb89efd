/**
 * What the device does for the app, and all that the rest of the code knows of it. One folder holds
 * what each device makes of it; what a device can't do is the nearest honest thing or nothing.
 */
export interface Platform {
  readonly preferences: Preferences;
}

/** Small texts that outlive the app, by key. */
export interface Preferences {
  read(key: string): string | undefined;
  /** False when the device refused, for example because it is full. */
  write(key: string, text: string): boolean;
  remove(key: string): void;
}
