/** Paints small pictures of plain shapes, as PNG. */
import { crc32, deflateSync } from "node:zlib";

/** Whether a point belongs to the shape; the picture reaches from 0 to 1 both ways. */
export type Shape = (x: number, y: number) => boolean;
export interface Layer {
  readonly color: string;
  readonly shape: Shape;
}

export const ellipse =
  (cx: number, cy: number, rx: number, ry = rx): Shape =>
  (x, y) =>
    ((x - cx) / rx) ** 2 + ((y - cy) / ry) ** 2 <= 1;

export const rectangle =
  (left: number, top: number, right: number, bottom: number): Shape =>
  (x, y) =>
    x >= left && x <= right && y >= top && y <= bottom;

export const without =
  (shape: Shape, hole: Shape): Shape =>
  (x, y) =>
    shape(x, y) && !hole(x, y);

export const everywhere: Shape = () => true;

/** A square picture; later layers cover earlier ones. */
export function paint(size: number, layers: readonly Layer[]): Buffer {
  const colors = layers.map(({ color }) => rgbOf(color));
  // The colour at each corner of a pixel. A pixel mixes its four, which smooths the edges.
  const side = size + 1;
  const corners = new Uint8Array(side * side * 3);
  for (let y = 0, at = 0; y < side; y++) {
    for (let x = 0; x < side; x++, at += 3) {
      let top = layers.length - 1;
      while (top > 0 && !layers[top]?.shape(x / size, y / size)) top--;
      corners.set(colors[top] as Rgb, at);
    }
  }

  const row = 1 + size * 3;
  const pixels = Buffer.alloc(row * size);
  const corner = (at: number) => corners[at] ?? 0;
  for (let y = 0; y < size; y++) {
    for (let i = 0; i < size * 3; i++) {
      const above = y * side * 3 + i;
      const below = above + side * 3;
      const sum = corner(above) + corner(above + 3) + corner(below) + corner(below + 3);
      pixels[y * row + 1 + i] = sum / 4;
    }
  }
  return pngOf(size, pixels);
}

type Rgb = readonly [number, number, number];

function rgbOf(color: string): Rgb {
  const value = Number.parseInt(color.slice(1), 16);
  return [value >> 16, (value >> 8) & 255, value & 255];
}

function pngOf(size: number, pixels: Buffer): Buffer {
  const header = Buffer.alloc(13);
  header.writeUInt32BE(size, 0);
  header.writeUInt32BE(size, 4);
  header.set([8, 2, 0, 0, 0], 8);
  const signature = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);
  const parts = [chunk("IHDR", header), chunk("IDAT", deflateSync(pixels)), chunk("IEND")];
  return Buffer.concat([signature, ...parts]);
}

function chunk(type: string, content = Buffer.alloc(0)): Buffer {
  const body = Buffer.concat([Buffer.from(type), content]);
  const length = Buffer.alloc(4);
  length.writeUInt32BE(content.length);
  const checksum = Buffer.alloc(4);
  checksum.writeUInt32BE(crc32(body));
  return Buffer.concat([length, body, checksum]);
}
