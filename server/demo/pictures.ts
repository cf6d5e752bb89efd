import * as dto from "~/dto";
import type { World } from "../world/world";
import { type Layer, paint } from "./painter";

interface Painted {
  readonly image: Buffer;
  readonly thumbnail: Buffer;
}

/** Painting takes a while, and every server of the process shows the same pictures. */
const painted = new Map<string, Painted>();

/** Sharp on every phone, also as large as a page shows someone. */
const size = 240;

export function picture(world: World, name: string, draw: () => Layer[]): dto.FileImage {
  const { image, thumbnail } = painted.get(name) ?? paintAnew(name, draw());
  return dto.make(dto.FileImageSchema, {
    image: world.files.add(`${name}.png`, "image/png", image),
    imageWidth: BigInt(size),
    imageHeight: BigInt(size),
    imageThumbBytes: thumbnail,
    imageThumbMime: "image/png",
  });
}

function paintAnew(name: string, layers: Layer[]): Painted {
  const pictures = { image: paint(size, layers), thumbnail: paint(24, layers) };
  painted.set(name, pictures);
  return pictures;
}
