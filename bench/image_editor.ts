/*
 * Times a photo editor in a chat: how soon it opens, how long a turn takes to apply, and what
 * share of frames is late while a finger draws. The photo is painted in the page, given to the
 * file chooser and opened from its preview. Each step starts on the screen that the one before has
 * left, so the order of taps matters. The bare canvas comes last because it replaces the whole
 * body of the page.
 */
import { chooseFiles } from "../e2e/choose_files";
import { openChat } from "../e2e/open_chat";
import type { Bench, Figure } from "./tools/bench";
import { lateFrames } from "./tools/late_frames";
import { paintPhoto } from "./tools/photos";

const strokes = { times: 30, distance: 400 };

/** A photo of 50 megapixels is changed on a phone whose processor is four times slower than ours. */
export default async function* imageEditor(bench: Bench): AsyncIterable<Figure> {
  const phone = await bench.phone({ slowdown: 4 });
  const { page } = phone;
  // Where several buttons share a name, the last in the document is taken; `exact` keeps out
  // longer names that merely contain this one.
  const button = (name: string) => page.getByRole("button", { name, exact: true }).last();
  await openChat(phone, "李四");
  const buffer = await paintPhoto(page, 8192, 6144);
  await button("更多").tap();
  await chooseFiles(button("相册"), { name: "photo.jpg", mimeType: "image/jpeg", buffer });
  await button("预览").tap();

  let start = performance.now();
  await button("编辑").tap();
  await button("涂鸦").waitFor();
  yield { name: "until one can change it", value: performance.now() - start, unit: "ms" };

  await button("裁剪").tap();
  await button("旋转").tap();
  // The clock starts again only here, so the taps that choose the turn stay out of the figure.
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

/** The least that painting can cost: a line for each move of the finger. */
function bareCanvasShow(): void {
  const canvas = document.createElement("canvas");
  // Two canvas pixels stand for one CSS pixel in each direction, so a finger at (200, 600) draws
  // at (400, 1200). The handlers below therefore double every coordinate.
  Object.assign(canvas, { width: 2 * innerWidth, height: 2 * innerHeight });
  // Without `touch-action: none` the browser may take the stroke for a pan and cancel the pointer
  // events.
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
