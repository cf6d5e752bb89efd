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

/** A square picture; later layers cover earlier ones, and where there are none it is transparent. */
export function paint(size: number, layers: readonly Layer[]): Buffer {
  const colors = layers.map(({ color }) => [...rgbOf(color), 255]);
  // The colour at each corner of a pixel. A pixel mixes its four, which smooths the edges.
  const side = size + 1;
  const corners = new Uint8Array(side * side * 4);
  for (let y = 0, at = 0; y < side; y++) {
    for (let x = 0; x < side; x++, at += 4) {
      let top = layers.length - 1;
      while (top >= 0 && !layers[top]?.shape(x / size, y / size)) top--;
      corners.set(colors[top] ?? [], at);
    }
  }

  const row = 1 + size * 4;
  const pixels = Buffer.alloc(row * size);
  const mixed = (at: number) => {
    const below = at + side * 4;
    const around = (at: number) => corners[at] ?? 0;
    return around(at) + around(at + 4) + around(below) + around(below + 4);
  };
  for (let y = 0; y < size; y++) {
    for (let x = 0; x < size; x++) {
      const from = (y * side + x) * 4;
      const to = y * row + 1 + x * 4;
      const alpha = mixed(from + 3);
      pixels[to + 3] = alpha / 4;
      // Transparent corners have no colour to mix in.
      for (let i = 0; i < 3 && alpha > 0; i++) pixels[to + i] = (mixed(from + i) * 255) / alpha;
    }
  }
  return pngOf(size, pixels);
}

function rgbOf(color: string): number[] {
  const value = Number.parseInt(color.slice(1), 16);
  return [value >> 16, (value >> 8) & 255, value & 255];
}

function pngOf(size: number, pixels: Buffer): Buffer {
  const header = Buffer.alloc(13);
  header.writeUInt32BE(size, 0);
  header.writeUInt32BE(size, 4);
  header.set([8, 6, 0, 0, 0], 8);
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
