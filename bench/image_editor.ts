import type { Page } from "@playwright/test";
import { openChat } from "../e2e/open_chat";
import type { Bench, Figure } from "./tools/bench";
import { lateFrames } from "./tools/late_frames";

const strokes = { times: 30, distance: 400 };

/** A photo of 50 megapixels is changed on a phone whose processor is four times slower than ours. */
export default async function* imageEditor(bench: Bench): AsyncIterable<Figure> {
  const phone = await bench.phone({ slowdown: 4 });
  const { page } = phone;
  const button = (name: string) => page.getByRole("button", { name, exact: true }).last();
  await openChat(phone, "李四");
  const buffer = await takePhoto(page);
  await button("更多").tap();
  const asked = page.waitForEvent("filechooser");
  await button("相册").tap();
  await (await asked).setFiles({ name: "photo.jpg", mimeType: "image/jpeg", buffer });
  await button("预览").tap();

  let start = performance.now();
  await button("编辑").tap();
  await button("涂鸦").waitFor();
  yield { name: "until one can change it", value: performance.now() - start, unit: "ms" };

  await button("裁剪").tap();
  await button("旋转").tap();
  start = performance.now();
  await button("确定").tap();
  await button("完成").waitFor();
  yield { name: "until it is turned", value: performance.now() - start, unit: "ms" };

  await button("涂鸦").tap();
  await button("清空").waitFor();
  const late = await lateFrames(page, strokes);
  yield { name: "frames over 33 ms while painting", value: late, unit: "%" };
  await page.evaluate(bareCanvasShow);
  const lateAtBest = await lateFrames(page, strokes);
  yield { name: "frames over 33 ms on a bare canvas", value: lateAtBest, unit: "%" };
}

async function takePhoto(page: Page): Promise<Buffer> {
  const base64 = await page.evaluate(async () => {
    const canvas = new OffscreenCanvas(8192, 6144);
    const context = canvas.getContext("2d");
    if (!context) throw new Error("there is nothing to draw with");
    for (let dot = 0; dot < 40_000; dot++) {
      context.fillStyle = `hsl(${Math.random() * 360} 60% ${Math.random() * 100}%)`;
      context.fillRect(Math.random() * 8192, Math.random() * 6144, 180, 120);
    }
    const photo = await canvas.convertToBlob({ type: "image/jpeg", quality: 0.9 });
    return new Promise<string>((resolve) => {
      const reader = new FileReader();
      reader.onload = () => resolve(String(reader.result).split(",")[1] ?? "");
      reader.readAsDataURL(photo);
    });
  });
  return Buffer.from(base64, "base64");
}

/** The least that painting can cost: a line for each move of the finger. */
function bareCanvasShow(): void {
  const canvas = document.createElement("canvas");
  Object.assign(canvas, { width: 2 * innerWidth, height: 2 * innerHeight });
  canvas.style.cssText = "position: fixed; inset: 0; width: 100%; height: 100%; touch-action: none";
  document.body.replaceChildren(canvas);
  const context = canvas.getContext("2d");
  let from = { clientX: 0, clientY: 0 };
  canvas.addEventListener("pointerdown", (event) => {
    from = event;
  });
  canvas.addEventListener("pointermove", (event) => {
    context?.beginPath();
    context?.moveTo(2 * from.clientX, 2 * from.clientY);
    context?.lineTo(2 * event.clientX, 2 * event.clientY);
    context?.stroke();
    from = event;
  });
}
