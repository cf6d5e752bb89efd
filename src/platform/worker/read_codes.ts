/** A thread that looks for codes in pictures: one picture after the other. */
import { prepareZXingModule, readBarcodes } from "zxing-wasm/reader";
import wasmUrl from "zxing-wasm/reader/zxing_reader.wasm?url";

// By itself it would fetch this from a foreign site.
const wasm = new URL(wasmUrl, location.href).href;
const overrides = { locateFile: () => wasm };
prepareZXingModule({ overrides, fireImmediately: true }).catch((error) =>
  // An error of a thread reaches the page, where a promise that failed doesn't.
  setTimeout(() => {
    throw error;
  }),
);

/** What the code says that was found first, or nothing. */
export type CodeAnswer = string | undefined;

async function codeIn(picture: ImageBitmap): Promise<CodeAnswer> {
  const canvas = new OffscreenCanvas(picture.width, picture.height);
  const context = canvas.getContext("2d", { willReadFrequently: true });
  context?.drawImage(picture, 0, 0);
  picture.close();
  const pixels = context?.getImageData(0, 0, canvas.width, canvas.height);
  const found = pixels
    ? await readBarcodes(pixels, { tryInvert: true, maxNumberOfSymbols: 1 })
    : [];
  return found.find(({ isValid, text }) => isValid && text)?.text;
}

addEventListener("message", async ({ data: picture }: MessageEvent<ImageBitmap>) => {
  const answer = await codeIn(picture).catch((error) => {
    console.error(error);
    return undefined;
  });
  postMessage(answer satisfies CodeAnswer);
});
