import { base64Encode } from "@bufbuild/protobuf/wire";

/** A copy of a picture as a text, no wider than `width` pixels: small enough to be kept with other texts. */
export async function smallPictureUrl(picture: Blob, width: number): Promise<string> {
  const bitmap = await createImageBitmap(picture, { resizeWidth: width, resizeQuality: "high" });
  const canvas = new OffscreenCanvas(bitmap.width, bitmap.height);
  canvas.getContext("2d")?.drawImage(bitmap, 0, 0);
  bitmap.close();
  const copy = await canvas.convertToBlob({ type: "image/webp", quality: 0.8 });
  return `data:${copy.type};base64,${base64Encode(new Uint8Array(await copy.arrayBuffer()))}`;
}
