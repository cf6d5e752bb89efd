import { everywhere, paint } from "../server/demo/painter";

/** A square picture of one colour, to be chosen from the device. */
export const pictureFile = (name: string, side: number, color = "#c02040") => ({
  name,
  mimeType: "image/png",
  buffer: paint(side, [{ shape: everywhere, color }]),
});
