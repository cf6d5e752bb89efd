/** The thread that makes small copies of pictures. */

export interface PreviewOrder {
  readonly picture: File | ImageBitmap;
  /** Of the square, in pixels of the device. */
  readonly size: number;
}

/** The copy, or else why there is none. */
export type PreviewAnswer = Blob | string;

addEventListener("message", async ({ data }: MessageEvent<PreviewOrder>) => {
  const answer: PreviewAnswer = await previewOf(data).catch(String);
  postMessage(answer);
});

async function previewOf({ picture, size }: PreviewOrder): Promise<Blob> {
  const source = picture instanceof File ? await decoded(picture, size) : picture;
  const canvas = new OffscreenCanvas(size, size);
  const context = canvas.getContext("2d");
  if (!context) throw new Error("there is nothing to draw with");
  context.fillStyle = "white"; // JPEG makes black of what is transparent
  context.fillRect(0, 0, size, size);

  const [width, height] =
    source instanceof ImageBitmap
      ? [source.width, source.height]
      : [source.displayWidth, source.displayHeight];
  const scale = size / Math.min(width, height);
  context.translate((size - width * scale) / 2, (size - height * scale) / 2);
  context.drawImage(source, 0, 0, width * scale, height * scale);
  source.close();
  return canvas.convertToBlob({ type: "image/jpeg", quality: 0.85 });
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
