/** The device's cameras, one of which can be open at a time. */
export interface Cameras {
  /** The first of those that look away from the user is the first. */
  list(): Promise<readonly CameraInfo[]>;
  /** Fails when the user or the device refuses. */
  open(camera: CameraInfo | undefined, options: { readonly withSound: boolean }): Promise<Camera>;
}

export interface CameraInfo {
  readonly id: string;
  readonly direction: CameraDirection;
}

export type CameraDirection = "front" | "back" | "external";

export interface Camera {
  /** Shows what it sees, as large as its place. */
  readonly view: HTMLVideoElement;
  /** Missing where there is no light that can stay on. */
  readonly light?: (isOn: boolean) => Promise<void>;
  /** Looks sharply at a point: parts of the width and height. Missing where it can't be told. */
  readonly focus?: (x: number, y: number) => Promise<void>;
  /** 1 shows all. Missing where it can't zoom. */
  readonly zoom?: (factor: number) => Promise<void>;
  takePhoto(): Promise<File>;
  /** Gives the function that ends the video and gives it. */
  record(): () => Promise<File>;
  close(): void;
}
