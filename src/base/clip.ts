/** Some clips make a browser neither go on nor complain. */
const PATIENCE_MS = 20_000;

/** Looks into a video or a sound clip of this device. `read` gets a player that knows the clip's length. */
export async function clipRead<Kind extends "video" | "audio", Result>(
  kind: Kind,
  file: File,
  read: (player: HTMLElementTagNameMap[Kind]) => Result | Promise<Result>,
): Promise<Result> {
  const player = document.createElement(kind);
  const url = URL.createObjectURL(file);
  try {
    player.muted = true;
    player.preload = "auto";
    player.src = url;
    await heard(player, "loadedmetadata");
    // What a browser has recorded itself tells its length only at its end.
    if (player.duration === Number.POSITIVE_INFINITY) await seek(player, Number.MAX_SAFE_INTEGER);
    if (kind === "video") await seek(player, 0); // some browsers have no frame before
    return await read(player);
  } finally {
    player.removeAttribute("src");
    player.load(); // lets go of the file
    URL.revokeObjectURL(url);
  }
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
    setTimeout(() => fail(`no "${event}"`), PATIENCE_MS);
  });
}
