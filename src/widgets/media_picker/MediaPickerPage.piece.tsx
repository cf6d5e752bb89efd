/*
 * Draws striped test pictures, adds them to the platform's photo library, and offers two buttons
 * that open the media picker and tell the names of the picked files. A tap on either button fills
 * the library first if that has not been done yet.
 */
import { button, row, tell } from "~/gallery/arrange";
import { longName } from "~/gallery/people";
import { platform } from "~/platform";
import { type MediaPickerOptions, pickMedia } from "./pick_media";

const sizes = [
  [4000, 3000],
  [6000, 300],
  [200, 4000],
  [12, 12],
] as const;
let isFilled = false;

async function pick(options?: MediaPickerOptions): Promise<void> {
  if (!isFilled) await fill();
  // Set only after `fill` has returned, so a fill that throws is tried again at the next tap.
  isFilled = true;
  const picked = await pickMedia(options);
  tell(picked?.items.map(({ file }) => file.name));
}

async function fill(): Promise<void> {
  for (const [width, height] of sizes) {
    const canvas = new OffscreenCanvas(width, height);
    const context = canvas.getContext("2d");
    // A width of 4000 gives 20 stripes with hues from 0 to 380 in steps of 20, while a width of 12
    // gets one stripe, cut off by the edge.
    for (let x = 0; x < width; x += 200) {
      if (context) context.fillStyle = `hsl(${x / 10} 60% 50%)`;
      context?.fillRect(x, 0, 200, height);
    }
    const file = new File([await canvas.convertToBlob()], `${width}.png`, { type: "image/png" });
    await platform.photoLibrary.add(file, "camera");
  }
  for (const type of ["image/gif", "image/heic", "video/mp4"]) {
    await platform.photoLibrary.add(new File(["?"], longName, { type }), "saved");
  }
}

export const piece = row(
  button("nine", () => pick()),
  button("one picture", () => pick({ maxCount: 1, requestType: ["image"] })),
);
