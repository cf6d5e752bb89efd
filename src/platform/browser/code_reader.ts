/*
 * Reads codes from pictures in a worker that is begun at once and kept for later pictures. Each
 * call to `read` waits for the one before it, shrinks its picture and hands it over to the worker,
 * whose next message is the answer. That order matters, since a message carries nothing that tells
 * which picture it belongs to.
 */
import type { CodeReader } from "~/platform/platform";

/** Larger pictures only take longer. */
const LONGEST_SIDE = 1600;

export function codeReader(): CodeReader {
  let thread: Worker | undefined;
  let isOver = false;
  const begin = () => {
    const begun = new Worker(new URL("../worker/read_codes.ts", import.meta.url), {
      type: "module",
      name: "codes",
    });
    begun.addEventListener("error", () => {
      // Without a network a part of it may be missing. The next picture begins another one.
      begun.terminate();
      thread = undefined;
    });
    return begun;
  };
  thread = begin();

  let latest: Promise<unknown> = Promise.resolve();
  const ask = async (source: ImageBitmapSource): Promise<string | undefined> => {
    const whole = await createImageBitmap(source);
    // 3200 × 1200 gives 0.5 and so 1600 × 600; smaller pictures keep their size, as the scale
    // never exceeds 1.
    const scale = Math.min(1, LONGEST_SIDE / Math.max(whole.width, whole.height));
    const picture = await createImageBitmap(whole, {
      resizeWidth: Math.max(1, Math.round(whole.width * scale)),
      resizeHeight: Math.max(1, Math.round(whole.height * scale)),
    });
    whole.close();
    if (isOver) return undefined;
    thread ??= begin();
    const reader = thread;
    return new Promise((resolve, fail) => {
      reader.onmessage = ({ data }: MessageEvent<string | undefined>) => resolve(data);
      reader.onerror = ({ message }) => fail(new Error(message));
      reader.postMessage(picture, [picture]);
    });
  };
  return {
    read(source) {
      const answer = latest.then(() => ask(source));
      // A failed picture must not stop those queued behind it; its own caller still gets the
      // error.
      latest = answer.catch(() => {});
      return answer;
    },
    end() {
      isOver = true;
      thread?.terminate();
    },
  };
}
