import type { PreparedImage } from "./prepared";
import type { SharedUpload } from "./upload";

/** The copy on this device of a file that the server has. */
export interface LocalFile {
  readonly file: File;
  /** Shows the file in pictures and players. Never open it as a page: it would run as part of the app. */
  readonly url: string;
}

/** What this device has of the server's files since the member signed in. */
export class FileCache {
  /** Pictures made ready to be sent, by what they were made of. */
  readonly preparedImages = new Map<string, PreparedImage>();
  /** What has gone up from here, or is on its way. */
  readonly uploads = new WeakMap<File, SharedUpload>();
  private readonly files = new Map<string, LocalFile>();
  private readonly urls = new Map<File, string>();

  get(uri: string): LocalFile | undefined {
    return this.files.get(uri);
  }

  put(uri: string, file: File): LocalFile {
    const known = this.files.get(uri);
    if (known) return known;
    const local = { file, url: this.urlOf(file) };
    this.files.set(uri, local);
    return local;
  }

  /** Stays the same once the server has the file, so that a picture doesn't flicker then. */
  urlOf(file: File): string {
    const known = this.urls.get(file);
    if (known) return known;
    const type = harmlessType(file.type);
    const shown = type === file.type ? file : file.slice(0, file.size, type);
    const url = URL.createObjectURL(shown);
    this.urls.set(file, url);
    return url;
  }

  /** Makes room for a new copy, when the device has lost this one. */
  forget(uri: string, { file, url }: LocalFile): void {
    if (this.files.get(uri)?.url === url) this.files.delete(uri);
    this.urls.delete(file);
    URL.revokeObjectURL(url);
  }

  /** Its addresses show nothing from now on. */
  dispose(): void {
    for (const url of this.urls.values()) URL.revokeObjectURL(url);
  }
}

/** Documents can hold scripts, and browsers offer to open a picture in a tab of its own. */
function harmlessType(type: string): string {
  return /^(image\/(?!svg)|audio\/|video\/)/.test(type) ? type : "application/octet-stream";
}

let cache = new FileCache();

/** Keep it over a wait, so that nothing of one member gets to the next. */
export function fileCacheInstance(): FileCache {
  return cache;
}

/** The copy of a file by its `uri`, downloaded or sent from here. */
export function localFileGet(uri: string): LocalFile | undefined {
  return cache.get(uri);
}

/** Shows a file that was chosen or made here in pictures and players, until the member signs out. */
export function localFileUrl(file: File): string {
  return cache.urlOf(file);
}

export function fileCacheReset(): void {
  cache.dispose();
  cache = new FileCache();
}
