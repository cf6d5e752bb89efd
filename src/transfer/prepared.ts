import type * as dto from "~/dto";

/** What was made of a file before it is sent. `uploaded` is filled in once it is on the server. */
export interface PreparedImage {
  /** "#rrggbb" */
  readonly dominantColor: string;
  /** The untouched source, when it is sent beside the large copy. */
  readonly origin?: SizedImageFile;
  readonly large: SizedImageFile;
  readonly thumb: SizedImageFile;
  uploaded?: dto.FileImage;
}

export interface SizedImageFile {
  readonly file: File;
  readonly width: number;
  readonly height: number;
}

export interface PreparedAudio {
  readonly file: File;
  /** Seconds. */
  readonly duration: number;
  uploaded?: dto.FileAudio;
}

export interface PreparedVideo {
  readonly file: File;
  readonly width: number;
  readonly height: number;
  /** Seconds. */
  readonly duration: number;
  /** The first frame. */
  readonly cover: PreparedImage;
  uploaded?: dto.FileVideo;
}
