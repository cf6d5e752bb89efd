/** Videos and voice clips before they are sent: what others see of them before they have them. */
import { logInfo } from "~/base/log";
import { imageCompress } from "./image_compress";
import type { PreparedAudio, PreparedVideo } from "./prepared";

/** The longest side of the first frame. */
const COVER_SIZE = 1024;

/** Nothing for one that this browser can't show. */
export function videoPrepare(file: File): Promise<PreparedVideo | undefined> {
  return withPlayer(document.createElement("video"), file, async (player) => {
    const duration = await durationOf(player);
    await seek(player, 0); // some browsers have no frame before
    const { videoWidth: width, videoHeight: height } = player;
    const scale = Math.min(1, COVER_SIZE / Math.max(width, height));
    const frame = new OffscreenCanvas(width * scale, height * scale);
    frame.getContext("2d")?.drawImage(player, 0, 0, frame.width, frame.height);
    const picture = await frame.convertToBlob({ type: "image/jpeg", quality: 0.95 });
    const cover = await imageCompress(new File([picture], "cover.jpeg", { type: picture.type }));
    return cover && { file, width, height, duration, cover };
  });
}

/** Nothing for one that this browser can't play. */
export function audioPrepare(file: File): Promise<PreparedAudio | undefined> {
  return withPlayer(document.createElement("audio"), file, async (player) => ({
    file,
    duration: await durationOf(player),
  }));
}

async function withPlayer<Player extends HTMLMediaElement, Result>(
  player: Player,
  file: File,
  prepare: (player: Player) => Promise<Result>,
): Promise<Result | undefined> {
  const url = URL.createObjectURL(file);
  try {
    player.muted = true;
    player.preload = "auto";
    player.src = url;
    await heard(player, "loadedmetadata");
    return await prepare(player);
  } catch (error) {
    logInfo(`a clip can't be prepared: ${error}`);
    return undefined;
  } finally {
    player.removeAttribute("src");
    player.load(); // lets go of the file
    URL.revokeObjectURL(url);
  }
}

/** Seconds. */
async function durationOf(player: HTMLMediaElement): Promise<number> {
  // What a browser has recorded itself tells its length only at its end.
  if (player.duration === Number.POSITIVE_INFINITY) await seek(player, Number.MAX_SAFE_INTEGER);
  const milliseconds = Number.isFinite(player.duration) ? Math.floor(player.duration * 1000) : 0;
  return Math.max(1, milliseconds) / 1000;
}

async function seek(player: HTMLMediaElement, seconds: number): Promise<void> {
  const found = heard(player, "seeked");
  player.currentTime = seconds;
  await found;
}

function heard(player: HTMLMediaElement, event: string): Promise<void> {
  return new Promise((resolve, fail) => {
    player.addEventListener(event, () => resolve(), { once: true });
    player.addEventListener("error", () => fail(player.error?.message), { once: true });
  });
}
