/** The pictures and clips of this device, as far as the user lets the app see them. */
export interface PhotoLibrary {
  /** With "limited" the app sees nothing but what the user has chosen for it. */
  access(): Promise<"authorized" | "limited" | "denied">;
  /**
   * The user chooses what the app may see besides. Gives what was chosen, in that order. The device may
   * refuse to ask unless the user has just tapped, and then this never ends.
   */
  choose(kinds: readonly AssetKind[]): Promise<readonly Asset[]>;
  /** In the order in which they are offered, that of all assets first. Without assets there is none. */
  albums(kinds: readonly AssetKind[]): Promise<readonly Album[]>;
  /** Newest first. */
  assets(album: Album, begin: number, end: number): Promise<readonly Asset[]>;
  /** What stands for an asset among others, as soon as somebody has asked for it. */
  preview(asset: Asset): AssetPreview | undefined;
  /** Asks for a preview and tells when it is there. The returned function ends the wait. */
  previewAwait(asset: Asset, listener: () => void): () => void;
  /** Nothing when it has gone. */
  file(asset: Asset): Promise<File | undefined>;
  /** Puts a new picture or video on top: one that was taken, or one that the user keeps. */
  add(file: File, origin: "camera" | "saved"): Promise<void>;
  /** What the user has chosen for the app is the user's own: it doesn't outlive signing out. */
  clear(): void;
}

export type AssetKind = "image" | "video" | "audio" | "other";

export interface Asset {
  readonly id: string;
  readonly kind: AssetKind;
  /** The name of its file. */
  readonly title: string;
  readonly isGif: boolean;
  /** In milliseconds, by the clock of the device. */
  readonly createdAt: number;
}

export interface Album {
  readonly id: string;
  readonly name: string;
  readonly isAll: boolean;
  readonly kinds: readonly AssetKind[];
  readonly count: number;
}

export interface AssetPreview {
  /** Of a small copy; absent when none can be made. */
  readonly url?: string;
  /** Of the copy, which has the asset's proportions. */
  readonly width?: number;
  readonly height?: number;
  /** How long a clip is. */
  readonly seconds?: number;
}
