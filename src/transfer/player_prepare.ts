/** Videos and voice clips before they are sent: what others see of them before they have them. */
import { clipRead } from "~/base/clip";
import { logInfo } from "~/base/log";
import { Refusal } from "~/base/refusal";
import { imagePrepare } from "./image_compress";
import type { PreparedAudio, PreparedVideo } from "./prepared";

/** The longest side of the first frame. */
const COVER_SIZE = 1024;

/** Nothing for one that this browser can't show. It may fail as `imagePrepare` does. */
export function videoPrepare(file: File): Promise<PreparedVideo | undefined> {
  const prepared = clipRead("video", file, async (player) => {
    const { videoWidth: width, videoHeight: height } = player;
    const scale = Math.min(1, COVER_SIZE / Math.max(width, height));
    const frame = new OffscreenCanvas(width * scale, height * scale);
    frame.getContext("2d")?.drawImage(player, 0, 0, frame.width, frame.height);
    const picture = await frame.convertToBlob({ type: "image/jpeg", quality: 0.95 });
    const cover = await imagePrepare(new File([picture], "cover.jpeg", { type: picture.type }));
    return cover && { file, width, height, duration: durationOf(player), cover };
  });
  return prepared.catch(nothing);
}

/** Nothing for one that this browser can't play. */
export function audioPrepare(file: File): Promise<PreparedAudio | undefined> {
  const prepared = clipRead("audio", file, (player) => ({ file, duration: durationOf(player) }));
  return prepared.catch(nothing);
}

function nothing(error: unknown): undefined {
  if (error instanceof Refusal) throw error;
  logInfo(`a clip can't be prepared: ${error}`);
}

/** Seconds. */
function durationOf({ duration }: HTMLMediaElement): number {
  const milliseconds = Number.isFinite(duration) ? Math.floor(duration * 1000) : 0;
  return Math.max(1, milliseconds) / 1000;
}
