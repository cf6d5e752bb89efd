import { AudioMsgSendAction } from "~/actions/media/media_msgs";
import { Listeners } from "~/base/listeners";
import { logInfo } from "~/base/log";
import { translator } from "~/base/text";
import { showErrorToast, showInfoToast } from "~/base/toast";
import { frameRect } from "~/common/frame";
import { playbackStop } from "~/common/media_playback";
import { platform, type VoiceRecording } from "~/platform";
import { emit } from "~/store/store";
import { audioSendSheetShow } from "~/widgets/lm_audio_player/audio_send_sheet";
import type { Hold } from "~/widgets/useHold";

/** Where the finger is, and so what happens when it is lifted: the clip is sent, dropped, or heard first. */
export type RecordArea = "record" | "cancel" | "listen";

/** From the foot of the screen. */
const RECORD_AREA_HEIGHT = 180;
const LEAST_SECONDS = 1;
/** Longer clips aren't taken, so it ends just before, as if the finger had been lifted. */
const LONGEST_MS = 59_500;

const t = translator("pages.chat.widgets.chat_footer.chat_footer_audio_record_panel");

/** One press on the record button, from the moment at which the finger rests on it until it is lifted. */
export class VoicePress implements Hold {
  private shown: RecordArea = "record";
  private startedAt = 0;
  private recording: VoiceRecording | undefined;
  private readonly dropped = new AbortController();
  private readonly listeners = new Listeners();
  readonly listen = this.listeners.add;
  private limit: ReturnType<typeof setTimeout> | undefined;
  private isOver = false;

  constructor(
    private readonly chatId: string,
    private readonly onEnd: () => void,
  ) {
    playbackStop();
    void this.start();
  }

  get area(): RecordArea {
    return this.shown;
  }

  /** Seconds for which it has been recording. */
  get seconds(): number {
    return this.recording ? Math.round((Date.now() - this.startedAt) / 1000) : 0;
  }

  /** How loud it is now, from 0 to 1. */
  get level(): number {
    const decibels = this.recording?.level() ?? QUIET_DB;
    return 1 - Math.min(Math.max(decibels, QUIET_DB), 0) / QUIET_DB;
  }

  move({ clientX: x, clientY: y }: PointerEvent): void {
    const { left, width, bottom } = frameRect();
    const aside = x < left + width / 2 ? "cancel" : "listen";
    const area = y >= bottom - RECORD_AREA_HEIGHT ? "record" : aside;
    if (area === this.shown) return;
    this.shown = area;
    this.listeners.tell();
  }

  /** The finger was lifted. */
  async release(): Promise<void> {
    const { area, chatId, recording } = this;
    if (area === "cancel") return this.drop();
    if (!this.end()) return;
    if (!recording) {
      this.dropped.abort(); // the microphone wasn't ready yet
      return tooShortTell();
    }
    try {
      const { file, duration } = await recording.finish();
      const send = () => emit(new AudioMsgSendAction({ chatId, file }));
      if (duration < LEAST_SECONDS) {
        tooShortTell();
      } else if (area === "record") send();
      else audioSendSheetShow({ recorded: file, duration, onSend: send });
    } catch (error) {
      this.refuse(error);
    }
  }

  /** Nothing is sent: the page was left, or the system took the finger's place. */
  drop(): void {
    if (this.end()) this.dropped.abort();
  }

  private async start(): Promise<void> {
    try {
      this.recording = await platform.recordVoice(this.dropped.signal);
      if (this.isOver) return;
      this.startedAt = Date.now();
      this.limit = setTimeout(() => void this.release(), LONGEST_MS);
    } catch (error) {
      if (this.end()) this.refuse(error);
    }
  }

  private end(): boolean {
    if (this.isOver) return false;
    this.isOver = true;
    clearTimeout(this.limit);
    this.onEnd();
    return true;
  }

  private refuse(error: unknown): void {
    logInfo(`no voice was recorded: ${error}`);
    showErrorToast(t("please_check_permission", "请检查是否授予权限"));
  }
}

function tooShortTell(): void {
  showInfoToast(t("speaking_time_is_too_short", "说话时间太短"));
}

/** What counts as silence. */
const QUIET_DB = -30;
