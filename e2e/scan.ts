/*
 * Takes a screenshot of an element, has the browser turn it into pixels and decodes the QR code
 * from them in Node. A test thus reads what is drawn and not what the page says about it.
 */
import type { Locator } from "@playwright/test";
import decodeQR from "qr/decode.js";

/** Reads a code off the screen, as another phone does. */
export async function scan(code: Locator): Promise<string> {
  // One pixel for each CSS pixel, whatever the device's scale.
  const photo = await code.screenshot({ scale: "css" });
  const { width, height, pixels } = await code.evaluate(async (_, photo) => {
    const image = new Image();
    image.src = `data:image/png;base64,${photo}`;
    await image.decode();
    const { width, height } = image;
    const canvas = new OffscreenCanvas(width, height).getContext(
      "2d",
    ) as OffscreenCanvasRenderingContext2D;
    canvas.drawImage(image, 0, 0);
    // Spread into plain numbers, four for each pixel, to be handed from the page to Node.
    return { width, height, pixels: [...canvas.getImageData(0, 0, width, height).data] };
  }, photo.toString("base64"));
  return decodeQR({ width, height, data: new Uint8Array(pixels) });
}
