import type { Bytes } from "~/base/bytes";

/** Chromium can do this; the library of types has yet to hear of it. */
interface MovableFileHandle extends FileSystemFileHandle {
  move(folder: FileSystemDirectoryHandle, name: string): Promise<void>;
}

/** A file that is written from front to back, and by nobody else until it is closed. */
export class GrowingFile {
  private constructor(
    private readonly folder: FileSystemDirectoryHandle,
    private readonly handle: MovableFileHandle,
    private readonly access: FileSystemSyncAccessHandle,
    private written: number,
  ) {}

  /** Goes on with a file that is there already. Fails while another thread or tab writes it. */
  static async open(folder: FileSystemDirectoryHandle, name: string): Promise<GrowingFile> {
    const handle = (await folder.getFileHandle(name, { create: true })) as MovableFileHandle;
    const access = await handle.createSyncAccessHandle();
    return new GrowingFile(folder, handle, access, access.getSize());
  }

  get size(): number {
    return this.written;
  }

  append(bytes: Bytes): void {
    // A full device may write less than it was given, and says so only by the count.
    const count = this.access.write(bytes, { at: this.written });
    if (count < bytes.length) throw new DOMException("the device is full", "QuotaExceededError");
    this.written += count;
  }

  read(from: number, length: number): Bytes {
    const bytes = new Uint8Array(Math.min(length, this.written - from));
    this.access.read(bytes, { at: from });
    return bytes;
  }

  /** Its content, which stays on the disk. Nothing can be added any more. */
  finish(): Promise<File> {
    this.access.close();
    return this.handle.getFile();
  }

  /** Leaves it as it is, safe even from a power cut. */
  keep(): void {
    this.access.flush();
    this.access.close();
  }

  async moveTo(folder: FileSystemDirectoryHandle, name: string): Promise<void> {
    this.keep(); // an open one can't be moved
    await this.handle.move(folder, name);
  }

  async remove(): Promise<void> {
    this.access.close();
    await this.folder.removeEntry(this.handle.name);
  }
}
