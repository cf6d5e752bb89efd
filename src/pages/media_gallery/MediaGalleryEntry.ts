import { Listeners } from "~/base/listeners";
import { logInfo } from "~/base/log";
import { translate } from "~/base/text";
import { showErrorToast } from "~/base/toast";
import { playbackBegin } from "~/common/media_playback";
import type * as dto from "~/dto";
import type { ImagePreview } from "~/store/media/image_preview";
import {
  downloadToTempFile,
  type LocalFile,
  LostFile,
  localFileGet,
  localFileUrl,
  tempDownloadGet,
} from "~/transfer";

/** Who has the one player that there is at a time. */
let playing: MediaGalleryEntry | undefined;

/** One picture or video of the gallery, as long as that lies open. */
export class MediaGalleryEntry {
  readonly key: string;
  private readonly listeners = new Listeners();
  /** Tells when it has a player, or has lost it. */
  readonly listen = this.listeners.add;
  private video: HTMLVideoElement | undefined;
  private playbackEnd = () => {};
  /** What was begun here, and so is paused when the gallery closes. */
  private started: dto.File | undefined;
  private isInView = false;
  /** The member has stopped what was on its way. */
  isHeld = false;
  /** Where its player stood when another took its place, in seconds. */
  private position = 0;

  constructor(
    readonly preview: ImagePreview,
    index: number,
  ) {
    this.key = String(index);
  }

  get width(): number {
    return this.preview.width;
  }

  get height(): number {
    return this.preview.height;
  }

  get isVideo(): boolean {
    return Boolean(this.preview.video ?? this.preview.compressionVideo);
  }

  /** Of a video, in seconds. */
  get duration(): number {
    const { video, compressionVideo } = this.preview;
    return compressionVideo?.duration ?? video?.videoDuration ?? 0;
  }

  /** What was sent from this device, as it was, if it is still there. */
  get prepared(): File | undefined {
    const { compressionImage, compressionVideo } = this.preview;
    const made = [compressionVideo, compressionImage?.origin, compressionImage?.large];
    return made.find((copy) => copy && !(copy.file instanceof LostFile))?.file;
  }

  /** On the server: the video, or the untouched picture, if one was sent. */
  get original(): dto.File | undefined {
    const { image, video } = this.preview;
    const file = video?.video ?? image?.imageOrigin;
    return file?.uri ? file : undefined;
  }

  /** The best that is on this device, to be saved. */
  get localFile(): File | undefined {
    const { image } = this.preview;
    const copy = (file: dto.File | undefined) => file && localFileGet(file.uri)?.file;
    return this.prepared ?? copy(this.original) ?? copy(image?.image);
  }

  /** There once the video has been opened. */
  get player(): HTMLVideoElement | undefined {
    return this.video;
  }

  enter(): void {
    this.isInView = true;
    // One that is already on its way plays when it is here.
    const { original } = this;
    if (this.isVideo && original && tempDownloadGet(original.uri)?.progress.isWorking)
      void this.open();
  }

  leave(): void {
    this.isInView = false;
    this.video?.pause();
  }

  /** The gallery closes. */
  dispose(): void {
    this.leave();
    this.release();
    if (this.started) tempDownloadGet(this.started.uri)?.task.pause();
  }

  /** A tap: holds what is on its way, or lets it go on. */
  toggle(): void {
    const { original } = this;
    const download = original && tempDownloadGet(original.uri);
    this.isHeld = download?.progress.isWorking ?? false;
    if (this.isHeld) download?.task.pause();
    else if (this.isVideo) void this.open();
    else if (original) void this.fetch(original);
  }

  /** Fetches the video, if need be, and plays it: only if it is still what one looks at. */
  async open(): Promise<void> {
    const { prepared, original } = this;
    if (!prepared && !original) return this.failureTell();
    const file = prepared ?? (original && (await this.fetch(original))?.file);
    if (file && this.isInView && !this.video) await this.play(file);
  }

  private async fetch(file: dto.File): Promise<LocalFile | undefined> {
    if (!tempDownloadGet(file.uri)?.progress.isWorking) this.started = file;
    const local = await downloadToTempFile(file);
    if (this.started === file) this.started = undefined;
    if (!local && this.isInView) this.failureTell();
    return local;
  }

  private failureTell(): void {
    showErrorToast(
      this.isVideo
        ? translate("common.download_video_error", "视频下载失败，文件损坏或已删除")
        : translate("common.download_origin_image_error", "原图下载失败，文件损坏或已删除"),
    );
  }

  private async play(file: File): Promise<void> {
    const video = document.createElement("video");
    video.playsInline = true;
    video.src = localFileUrl(file);
    video.currentTime = this.position;
    // Also when it goes on after a pause.
    video.addEventListener("play", () => {
      this.playbackEnd();
      this.playbackEnd = playbackBegin(() => video.pause());
    });
    playing?.release();
    playing = this;
    this.video = video;
    this.listeners.tell();
    try {
      await video.play();
    } catch (error) {
      logInfo(`a video doesn't play: ${error}`);
      if (!video.error || this.video !== video) return;
      this.release();
      showErrorToast(
        translate("common.play_video_unsupported_error", "视频播放失败，不支持的文件格式"),
      );
    }
  }

  private release(): void {
    const { video } = this;
    if (!video) return;
    this.video = undefined;
    this.position = video.currentTime;
    if (playing === this) playing = undefined;
    this.playbackEnd();
    video.removeAttribute("src");
    video.load(); // lets go of the file and the decoder
    this.listeners.tell();
  }
}
