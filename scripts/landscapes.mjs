// `npm run landscapes`: paints the photos of the demonstration anew, and takes its video.
import { writeFileSync } from "node:fs";
import { chromium } from "@playwright/test";
import { findChromium, provideChromium } from "./chromium.mjs";
import { install } from "./install.mjs";

install();
if (!provideChromium()) process.exit(1);
const browser = await chromium.launch({ executablePath: findChromium() });
const page = await browser.newPage();
/**
 * Playwright sends the function to the page as source text, so paintAll can use nothing from this
 * module and keeps its helpers inside itself. What it returns has to survive the way back as plain
 * data, which is why images and video travel as base64.
 */
const { files, pictures } = await page.evaluate(paintAll);
await browser.close();
for (const [name, content] of Object.entries(files)) {
  writeFileSync(`server/demo/media/${name}`, Buffer.from(content, "base64"));
}
writeFileSync("server/demo/media/pictures.json", `${JSON.stringify(pictures, undefined, 2)}\n`);

/** Runs in the browser. */
async function paintAll() {
  // `height` is how far down the sun stands, as a share of the canvas: 0.2 of the night's 900
  // pixels puts it at 180, and a larger number brings it nearer to the hills.
  const lights = {
    morning: { sky: ["#6fa8d6", "#fbe3c0"], sun: "#fffbe8", hills: "#4f7f86", height: 0.32 },
    evening: { sky: ["#3c3f78", "#f6935c"], sun: "#ffe1a8", hills: "#43304f", height: 0.46 },
    night: { sky: ["#070d24", "#35507f"], sun: "#f2f5ff", hills: "#0e1a33", height: 0.2 },
  };
  /** @type {Record<string, string>} */
  const files = {};
  /** @type {Record<string, object>} */
  const pictures = {};
  // The last number is the seed, which shifts the hills and moves the sun to the right: 1 puts it
  // at 0.45 of the width, 2 at 0.65 and 3 at 0.85. A seed of 4 would push it past the edge.
  await keepPicture("morning", paint(canvasOf(1600, 1200), lights.morning, 1));
  await keepPicture("evening", paint(canvasOf(1200, 1600), lights.evening, 2));
  await keepPicture("night", paint(canvasOf(1600, 900), lights.night, 3));
  await film("waves", canvasOf(640, 360), 6000);
  return { files, pictures };

  /** @param {number} width @param {number} height */
  function canvasOf(width, height) {
    return Object.assign(document.createElement("canvas"), { width, height });
  }

  /**
   * A lake before hills; `seconds` move its waves.
   * @param {HTMLCanvasElement} canvas
   * @param {typeof lights.morning} light
   * @param {number} seed
   */
  function paint(canvas, { sky, sun, hills, height }, seed, seconds = 0) {
    const { width, height: whole } = canvas;
    const context = /** @type {CanvasRenderingContext2D} */ (canvas.getContext("2d"));
    const shore = whole * 0.62;
    const above = context.createLinearGradient(0, 0, 0, shore);
    above.addColorStop(0, sky[0] ?? "");
    above.addColorStop(1, sky[1] ?? "");
    context.fillStyle = above;
    // This covers the whole canvas, not just the sky, so that nothing of the frame before shows
    // through when the video is painted on the same canvas.
    context.fillRect(0, 0, width, whole);

    const [x, y, radius] = [width * (0.25 + 0.2 * seed), whole * height, whole * 0.05];
    const glow = context.createRadialGradient(x, y, radius * 0.9, x, y, radius * 6);
    // The two digits after the colour are its opacity in hex, so colours in `lights` have to be
    // written as six digits for this to work.
    glow.addColorStop(0, `${sun}90`);
    glow.addColorStop(1, `${sun}00`);
    context.fillStyle = glow;
    context.fillRect(0, 0, width, shore);
    context.fillStyle = sun;
    context.beginPath();
    // An arc of 7 radians is more than a full turn of about 6.28, so the circle closes.
    context.arc(x, y, radius, 0, 7);
    context.fill();

    // From the farthest range to the nearest: opacity grows from 0.4 over 0.7 to 1, while the
    // height shrinks from 0.2 to 0.08 of the canvas, so that nearer hills leave the farther ones
    // visible.
    for (const range of [0, 1, 2]) {
      context.globalAlpha = 0.4 + 0.3 * range;
      context.fillStyle = hills;
      context.beginPath();
      context.moveTo(0, shore);
      for (let at = 0; at <= width; at += 4) {
        const far = (at / width) * 7 + seed * 3 + range * 2;
        // The three waves add up to 1.62 at most, so the factor below stays between about 0.06 and
        // 1.04 and no hill dips under the shore.
        const peak = Math.sin(far) + 0.5 * Math.sin(far * 2.3) + 0.12 * Math.sin(far * 9);
        context.lineTo(at, shore - whole * (0.2 - 0.06 * range) * (0.55 + 0.3 * peak));
      }
      context.lineTo(width, shore);
      context.fill();
    }

    context.globalAlpha = 1;
    context.save(); // the lake is what is above, upside down and darker
    // Turns y into 2 * shore - y: the shore stays where it is, and what stood 10 pixels above it
    // lands 10 below. The sky, sun and hills must be finished by now, since the canvas is copied
    // onto itself.
    context.translate(0, 2 * shore);
    context.scale(1, -1);
    context.drawImage(canvas, 0, 0, width, shore, 0, 0, width, shore);
    context.restore();
    context.fillStyle = `${hills}70`;
    context.fillRect(0, shore, width, whole - shore);
    for (let wave = 0; wave < 60; wave++) {
      // The power crowds the waves at the far shore: the 30th of 60 lies a third of the way down,
      // not half. Nearer ones are also longer, thicker and quicker.
      const near = (wave / 60) ** 1.6;
      const length = width * (0.04 + 0.2 * near);
      // Sines of the wave's number scatter the waves in place of random numbers, so that a wave
      // keeps its place from frame to frame and moves with `seconds` alone.
      const drift = Math.sin(wave * 12.9 + seconds * (0.4 + near)) * width * 0.06;
      context.fillStyle = `${sun}${wave % 3 ? "30" : "70"}`;
      context.fillRect(
        x - length / 2 + drift + Math.sin(wave * 78.2) * width * 0.16 * near,
        shore + (whole - shore) * near,
        length,
        1 + whole * 0.005 * near,
      );
    }
    return canvas;
  }

  /** @param {string} name @param {HTMLCanvasElement} canvas */
  async function keepPicture(name, canvas) {
    const { width, height } = canvas;
    // The longer side shrinks to about 36 pixels and the other in proportion, so 900 of 1600
    // becomes 20.
    const scale = 36 / Math.max(width, height);
    const small = canvasOf(Math.floor(width * scale), Math.floor(height * scale));
    small.getContext("2d")?.drawImage(canvas, 0, 0, small.width, small.height);
    const thumbnail = small.toDataURL("image/jpeg", 0.2);
    files[`${name}.jpeg`] = base64Of(canvas.toDataURL("image/jpeg", 0.8));
    pictures[name] = { width, height, thumbnail: base64Of(thumbnail) };
  }

  /** @param {string} name @param {HTMLCanvasElement} canvas @param {number} ms */
  async function film(name, canvas, ms) {
    await keepPicture(name, paint(canvas, lights.evening, 1));
    const options = { mimeType: "video/mp4;codecs=avc1.42E01E", videoBitsPerSecond: 300_000 };
    const recorder = new MediaRecorder(canvas.captureStream(30), options);
    // Started without an interval, the recorder hands over its data in one piece after stop(), so
    // the first event has the whole video.
    const recorded = new Promise((resolve) => {
      recorder.ondataavailable = ({ data }) => resolve(data);
    });
    recorder.start();
    const begin = performance.now();
    // Waves follow the clock, not a count of frames, so a slow machine makes a choppier film but
    // not a slower one.
    for (let now = begin; now - begin < ms; now = performance.now()) {
      paint(canvas, lights.evening, 1, (now - begin) / 1000);
      await new Promise(requestAnimationFrame);
    }
    recorder.stop();
    const reader = new FileReader();
    const read = new Promise((resolve) => reader.addEventListener("load", resolve));
    reader.readAsDataURL(await recorded);
    await read;
    files[`${name}.mp4`] = base64Of(String(reader.result));
  }

  /** @param {string} dataUrl */
  function base64Of(dataUrl) {
    // Cuts at the first comma, so the media type before it must not contain one, as a list of two
    // codecs would.
    return dataUrl.slice(dataUrl.indexOf(",") + 1);
  }
}
