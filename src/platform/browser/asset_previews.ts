import { logInfo } from "~/base/log";
import type { Asset, AssetPreview } from "~/platform/photo_library";
import type { PreviewAnswer, PreviewOrder } from "~/platform/worker/picture_preview";

/** As wide as a preview shows among others, in pixels of the page. */
const WIDTH = 160;
/** More would take the processor from whoever scrolls meanwhile. */
const MOST_THREADS = 2;
/** Without a network the script of a thread may be missing. Then another one is tried after this time. */
const REST_MS = 3000;

interface Wish {
  readonly asset: Asset;
  readonly file: File;
  readonly listeners: Set<() => void>;
  isBegun: boolean;
}

/** Small copies of pictures and videos. They are made while somebody waits for them, and kept. */
export class AssetPreviews {
  private readonly made = new Map<string, AssetPreview>();
  /** What isn't made yet, by the id of the asset. */
  private readonly wishes = new Map<string, Wish>();
  private readonly threads = new Set<Worker>();
  private readonly idle: Worker[] = [];

  get(asset: Asset): AssetPreview | undefined {
    return this.made.get(asset.id);
  }

  /** What is scrolled out of view before its turn costs nothing. */
  await(asset: Asset, file: File, listener: () => void): () => void {
    if (this.made.has(asset.id)) return () => {};
    const wish = this.wishes.get(asset.id) ?? {
      asset,
      file,
      listeners: new Set(),
      isBegun: false,
    };
    this.wishes.set(asset.id, wish);
    wish.listeners.add(listener);
    void this.makeNext();
    return () => {
      wish.listeners.delete(listener);
      if (wish.listeners.size === 0 && !wish.isBegun) this.wishes.delete(asset.id);
    };
  }

  end(): void {
    this.wishes.clear();
    for (const thread of this.threads) thread.terminate();
  }

  private async makeNext(): Promise<void> {
    const wish = [...this.wishes.values()].find(({ isBegun }) => !isBegun);
    const thread = wish && (this.idle.pop() ?? this.begin());
    if (!thread) return;
    wish.isBegun = true;
    const preview = await previewOf(wish, (picture) => this.copied(picture, thread));
    if (!this.threads.has(thread)) {
      wish.isBegun = false;
      if (wish.listeners.size === 0) this.wishes.delete(wish.asset.id);
      setTimeout(() => void this.makeNext(), REST_MS);
      return;
    }
    this.made.set(wish.asset.id, preview);
    this.wishes.delete(wish.asset.id);
    for (const listener of wish.listeners) listener();
    this.idle.push(thread);
    void this.makeNext();
  }

  private begin(): Worker | undefined {
    if (this.threads.size === MOST_THREADS) return undefined;
    const thread = new Worker(new URL("../worker/picture_preview.ts", import.meta.url), {
      type: "module",
      name: "previews",
    });
    this.threads.add(thread);
    thread.addEventListener("error", () => this.threads.delete(thread));
    return thread;
  }

  private async copied(picture: PreviewOrder["picture"], thread: Worker): Promise<AssetPreview> {
    const copy = await new Promise<PreviewAnswer>((resolve, fail) => {
      // It may have ended while a video was being opened, and would never answer.
      if (!this.threads.has(thread)) fail("its thread has ended");
      thread.onmessage = ({ data }: MessageEvent<PreviewAnswer>) => resolve(data);
      thread.onerror = ({ message }) => fail(message);
      const order: PreviewOrder = { picture, size: Math.floor(WIDTH * devicePixelRatio) };
      thread.postMessage(order, picture instanceof ImageBitmap ? [picture] : []);
    });
    if (typeof copy === "string") throw copy;
    return copy;
  }
}

/** The first screen has no use for it. */
const clips = () => import("~/base/clip");

type Copy = (picture: PreviewOrder["picture"]) => Promise<AssetPreview>;

async function previewOf({ asset, file }: Wish, copied: Copy): Promise<AssetPreview> {
  try {
    switch (asset.kind) {
      case "image":
        return await copied(file);
      case "video":
        return await (await clips()).clipRead("video", file, async (player) => {
          const frame = await createImageBitmap(player);
          return { ...(await copied(frame)), seconds: player.duration };
        });
      case "audio":
        return await (await clips()).clipRead("audio", file, ({ duration: seconds }) => ({
          seconds,
        }));
      default:
        return {};
    }
  } catch (error) {
    logInfo(`a preview can't be made: ${error}`);
    return {};
  }
}
