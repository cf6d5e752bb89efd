import type { CodeReader } from "~/platform/platform";

/** Larger pictures only take longer. */
const LONGEST_SIDE = 1600;

export function codeReader(): CodeReader {
  const thread = new Worker(new URL("../worker/read_codes.ts", import.meta.url), {
    type: "module",
    name: "codes",
  });
  let latest: Promise<unknown> = Promise.resolve();
  const ask = async (source: ImageBitmapSource): Promise<string | undefined> => {
    const whole = await createImageBitmap(source);
    const scale = Math.min(1, LONGEST_SIDE / Math.max(whole.width, whole.height));
    const picture = await createImageBitmap(whole, {
      resizeWidth: Math.max(1, Math.round(whole.width * scale)),
      resizeHeight: Math.max(1, Math.round(whole.height * scale)),
    });
    whole.close();
    return new Promise((resolve) => {
      thread.onmessage = ({ data }: MessageEvent<string | undefined>) => resolve(data);
      thread.postMessage(picture, [picture]);
    });
  };
  return {
    read(source) {
      const answer = latest.then(() => ask(source));
      latest = answer.catch(() => {});
      return answer;
    },
    end: () => thread.terminate(),
  };
}
