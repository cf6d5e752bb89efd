/*
 * Puts the crop view into the gallery with a drawn bitmap instead of a file that was read. Closing
 * and confirming just tell what happened.
 */
import { room, tell } from "~/gallery/arrange";
import { ImageCropView } from "./ImageCropView";

/** A long strip, on which every turn shows. */
function strip(): ImageBitmap {
  const canvas = new OffscreenCanvas(900, 300);
  const context = canvas.getContext("2d");
  if (context) {
    context.fillStyle = "teal";
    context.fillRect(0, 0, 900, 300);
    context.fillStyle = "gold";
    context.font = "200px sans-serif";
    context.fillText("1 2 3 4", 60, 220);
  }
  // This hands the canvas's pixels over to the bitmap and leaves the canvas blank.
  return canvas.transferToImageBitmap();
}

export const piece = room(
  <ImageCropView
    picture={{ bitmap: strip(), width: 900, height: 300 }}
    onClose={() => tell("close")}
    onConfirm={async ({ width, height }) => tell(`${width} × ${height}`)}
  />,
);
