/** The thread that makes small copies of pictures. */

export interface PreviewOrder {
  readonly picture: File | ImageBitmap;
  /** Of the shorter side, in pixels of the device. */
  readonly size: number;
}

export interface PicturePreview {
  /** As long as this thread lives. The page itself would stand still until it had an address. */
  readonly url: string;
  readonly width: number;
  readonly height: number;
}

/** The copy, or else why there is none. */
export type PreviewAnswer = PicturePreview | string;

/** Of the longer side. Panoramas become thinner than asked for. */
const MOST_SIZES = 4;

addEventListener("message", async ({ data }: MessageEvent<PreviewOrder>) => {
  const answer: PreviewAnswer = await previewOf(data).catch(String);
  postMessage(answer);
});

async function previewOf({ picture, size }: PreviewOrder): Promise<PicturePreview> {
  const source = picture instanceof File ? await decoded(picture, size) : picture;
  const [fullWidth, fullHeight] =
    source instanceof ImageBitmap
      ? [source.width, source.height]
      : [source.displayWidth, source.displayHeight];
  const scale = Math.min(
    size / Math.min(fullWidth, fullHeight),
    (MOST_SIZES * size) / Math.max(fullWidth, fullHeight),
  );
  const width = Math.ceil(fullWidth * scale);
  const height = Math.ceil(fullHeight * scale);
  const canvas = new OffscreenCanvas(width, height);
  const context = canvas.getContext("2d");
  if (!context) throw new Error("there is nothing to draw with");
  context.fillStyle = "white"; // JPEG makes black of what is transparent
  context.fillRect(0, 0, width, height);
  context.drawImage(source, 0, 0, width, height);
  source.close();
  const copy = await canvas.convertToBlob({ type: "image/jpeg", quality: 0.85 });
  return { url: URL.createObjectURL(copy), width, height };
}

async function decoded(file: File, size: number): Promise<VideoFrame | ImageBitmap> {
  try {
    return await decodedSmall(file, size);
  } catch {
    return createImageBitmap(file); // an older browser, or no picture of the type that it claims
  }
}

/** A photo is read at a fraction of its size, in a quarter of the time. */
async function decodedSmall(file: File, size: number): Promise<VideoFrame> {
  // The browser goes by the area, and few photos are longer than that.
  const bounds = { desiredWidth: 2 * size, desiredHeight: 2 * size };
  const decoder = new ImageDecoder({ data: file.stream(), type: file.type, ...bounds });
  try {
    return (await decoder.decode()).image;
  } finally {
    decoder.close();
  }
}
