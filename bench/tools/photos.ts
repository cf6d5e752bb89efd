/*
 * Paints random rectangles on a canvas in the page, encodes them as JPEG and returns the bytes to
 * Node. They travel as base64 text, because a `Blob` cannot be handed out of `evaluate` by value.
 */
import type { Page } from "@playwright/test";

/** A photo with as many details as a camera gives, painted by the page. */
export async function paintPhoto(page: Page, width: number, height: number): Promise<Buffer> {
  const size = { width, height };
  const base64 = await page.evaluate(async ({ width, height }) => {
    const canvas = new OffscreenCanvas(width, height);
    const context = canvas.getContext("2d");
    if (!context) throw new Error("there is nothing to draw with");
    for (let dot = 0; dot < 20_000; dot++) {
      context.fillStyle = `hsl(${Math.random() * 360} 60% ${Math.random() * 100}%)`;
      // Rectangles grow with the photo: at 8192 by 6144 each is about 182 by 123 pixels.
      context.fillRect(Math.random() * width, Math.random() * height, width / 45, height / 50);
    }
    const photo = await canvas.convertToBlob({ type: "image/jpeg", quality: 0.9 });
    return new Promise<string>((resolve) => {
      const reader = new FileReader();
      // A data URL has its type before the comma and the base64 after it; only the latter is
      // wanted.
      reader.onload = () => resolve(String(reader.result).split(",")[1] ?? "");
      reader.readAsDataURL(photo);
    });
  }, size);
  return Buffer.from(base64, "base64");
}
