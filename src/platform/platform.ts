import type { Bytes } from "~/base/bytes";
import type { NavStack } from "~/base/nav";
import type { Cameras } from "./camera";
import type { PhotoLibrary } from "./photo_library";

/**
 * What the device does for the app, and all that the rest of the code knows of it. One folder holds
 * what each device makes of it; what a device can't do is the nearest honest thing or nothing.
 */
export interface Platform {
  readonly preferences: Preferences;
  readonly photoLibrary: PhotoLibrary;
  readonly cameras: Cameras;
  codeReader(): CodeReader;
  /** Posts past the browser and its rules for foreign servers; missing where there is no such way. */
  readonly post?: (request: PostRequest) => Promise<Bytes>;
  describeDevice(): Promise<DeviceDescription>;
  /** From now on the device's back key acts on what lies open. */
  backKeyConnect(nav: NavStack): void;
  /** Ends the app, as far as the device lets an app do so. */
  exit(): void;
  /** Opens an address outside of the app. */
  openInBrowser(url: string): void;
  /** False when the device refused. */
  copyText(text: string): Promise<boolean>;
  /** The number on the app's icon; none for 0. */
  badgeSet(count: number): void;
  /** Whether the screen may turn with the device; otherwise it stays upright. */
  landscapeAllow(allowed: boolean): void;
  /**
   * Turns the screen, however the device is held, until `landscapeAllow` is called again. The app takes the
   * whole screen for it. Fails when the device refuses; missing where no app can do so.
   */
  readonly screenTurn?: (to: "landscape" | "portrait") => Promise<void>;
  /** The screen stays on until the returned function is called, as far as the device lets an app do so. */
  stayAwake(): () => void;
  /** Whether the system may take pictures of what the app shows. */
  screenshotsAllow(allowed: boolean): void;
  /**
   * A folder, by its path in `base/own_files`, for what needn't outlive this run of the app. Other runs
   * side by side have their own.
   */
  workingFolder(): Promise<string>;
  /** The next one is empty. Also removes what earlier runs left. */
  workingFolderClear(): Promise<void>;
  /** Hands a finished file to the user; false when the device refused. */
  saveFile(file: File, name: string): Promise<boolean>;
  /**
   * The user chooses files of these types, such as "image/*", or of any. Gives them in the order in which
   * the device does, and none when the user left. The device may refuse to ask unless the user has just
   * tapped, and then this never ends.
   */
  chooseFiles(types?: readonly string[]): Promise<readonly File[]>;
  permissionState(permission: DevicePermission): Promise<PermissionState>;
  /** The device asks the user for what isn't granted yet. False when the user refuses any of it. */
  permissionRequest(permissions: readonly DevicePermission[]): Promise<boolean>;
  /** Where sound can come out, now. */
  audioOutputs(): Promise<readonly AudioOutput[]>;
  /**
   * Begins to record by the microphone. Fails when the member or the device refuses. When `dropped` ends it, also
   * before it has begun, the microphone is free at once and nothing is kept.
   */
  recordVoice(dropped: AbortSignal): Promise<VoiceRecording>;
  /** Tells when the network comes or goes. Returns the function that ends the listening. */
  listenToNetwork(listener: (online: boolean) => void): () => void;
  /** Where the device doesn't say it, it counts as Wi-Fi. */
  networkKind(): "none" | "wifi" | "mobile";
  /**
   * Takes the first of these names that no other window of the app has, until `signal` ends it. Gives all that
   * are free, its own first.
   */
  freeNameTake(names: readonly string[], signal: AbortSignal): Promise<readonly string[]>;
  /** Runs tasks with the same name one after the other, those of other windows of the app included. */
  inTurn<T>(name: string, task: () => Promise<T>): Promise<T>;
  /**
   * Tells that this run of the app ends now, for example because its page reloads. Only what takes no time can
   * still be done. Returns the function that ends the listening.
   */
  listenToEnd(listener: () => void): () => void;
  /** Tells a moment before that, while there is time to store something. It may also go on after all. */
  listenToLeaving(listener: () => void): () => void;
  isInForeground(): boolean;
  /** Tells when the app comes into view or leaves it. */
  listenToForeground(listener: (inForeground: boolean) => void): () => void;
  /**
   * Tells of news beside the app, if the user lets it and looks at no other window of it. The next one with
   * the same tag takes its place.
   */
  notificationShow(notification: DeviceNotification): Promise<void>;
  /** Takes away all that show, or those with this tag. */
  notificationsClear(tag?: string): Promise<void>;
  /**
   * Tells what the system has for the app, first what came while nobody listened. Returns the function that
   * ends the listening.
   */
  listenToDeliveries(listener: (delivery: Delivery) => void): () => void;
}

export interface AudioOutput {
  /** "speaker" and "earpiece" are those of the device; every other one is a headset. */
  readonly deviceId: string;
  readonly label: string;
}

export interface DeviceNotification {
  readonly tag: string;
  readonly title: string;
  readonly body: string;
  /** Is delivered when it is tapped. */
  readonly link: string;
  /** The message that is new in it, of which another window may have told. Without one it only replaces what shows. */
  readonly newsId?: string;
  /** The device lets the user hear of it, as they have set it there. */
  readonly rings: boolean;
}

export type Delivery = NotificationTap | SharedContent;

export interface NotificationTap {
  readonly kind: "tap";
  readonly link: string;
}

/** What another app shares with this one. Without text and files it couldn't be received. */
export interface SharedContent {
  readonly kind: "share";
  readonly text: string;
  readonly files: readonly File[];
}

export type DevicePermission = "camera" | "microphone" | "notifications";

/** It goes on until it is finished or dropped. */
export interface VoiceRecording {
  /** How loud it is now, in decibels below the loudest. */
  level(): number;
  /** Also frees the microphone. */
  finish(): Promise<VoiceClip>;
}

export interface VoiceClip {
  /** AAC, in an .m4a file. */
  readonly file: File;
  /** Seconds. */
  readonly duration: number;
}

/** Looks for codes of any kind in pictures. */
export interface CodeReader {
  /** What the code says, if there is one. */
  read(picture: ImageBitmapSource): Promise<string | undefined>;
  end(): void;
}

/** Texts that the device keeps to itself are empty. */
export interface DeviceDescription {
  readonly osVersion: string;
  readonly model: string;
  readonly name: string;
  /** In pixels of the device. */
  readonly screenWidth: number;
  readonly screenHeight: number;
}

export interface PostRequest {
  readonly url: string;
  readonly headers: Readonly<Record<string, string>>;
  readonly body: Bytes;
  readonly timeoutMs: number;
}

/** Small texts that outlive the app, by key. */
export interface Preferences {
  read(key: string): string | undefined;
  /** False when the device refused, for example because it is full. */
  write(key: string, text: string): boolean;
  remove(key: string): void;
  /** Tells what another window of the app has changed. Returns the function that ends the listening. */
  listen(listener: (key: string) => void): () => void;
}
