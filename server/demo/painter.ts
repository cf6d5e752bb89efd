/** Paints small pictures of plain shapes, as PNG. */
import { crc32, deflateSync } from "node:zlib";

/** Whether a point belongs to the shape; the picture reaches from 0 to 1 both ways. */
export interface Shape {
  (x: number, y: number): boolean;
  /** Left, top, right and bottom edge. Without them it may lie anywhere, which takes longer to paint. */
  readonly box?: readonly [number, number, number, number];
}
export interface Layer {
  readonly color: string;
  readonly shape: Shape;
}

export const ellipse = (cx: number, cy: number, rx: number, ry = rx): Shape =>
  Object.assign((x: number, y: number) => ((x - cx) / rx) ** 2 + ((y - cy) / ry) ** 2 <= 1, {
    box: [cx - rx, cy - ry, cx + rx, cy + ry] as const,
  });

export const rectangle = (left: number, top: number, right: number, bottom: number): Shape =>
  Object.assign((x: number, y: number) => x >= left && x <= right && y >= top && y <= bottom, {
    box: [left, top, right, bottom] as const,
  });

export const without = (shape: Shape, hole: Shape): Shape =>
  Object.assign((x: number, y: number) => shape(x, y) && !hole(x, y), { box: shape.box });

export const everywhere: Shape = () => true;

/** A square picture; later layers cover earlier ones, and where there are none it is transparent. */
export function paint(size: number, layers: readonly Layer[]): Buffer {
  // Red, green, blue and alpha in one number; 0 is transparent.
  const colors = [0, ...layers.map(({ color }) => Number.parseInt(`${color.slice(1)}ff`, 16))];
  const palette = new Map<number, number>();
  /** The number of a colour in the palette, which has room for 256; a face takes about 70. */
  const inkOf = (color: number) => {
    const ink = palette.get(color) ?? palette.size;
    palette.set(color, ink);
    return ink;
  };
  const inks = colors.map(inkOf);

  const side = size + 1;
  const corners = topLayers(side, layers);
  const colorsAt = (at: number) =>
    [at, at + 1, at + side, at + side + 1].map((corner) => colors[corners[corner] ?? 0] ?? 0);
  const pixels = Buffer.alloc(side * size); // each row begins with a 0
  for (let y = 0; y < size; y++) {
    for (let at = y * side; at < y * side + size; at++) {
      const layer = corners[at] ?? 0;
      const isPlain =
        corners[at + 1] === layer &&
        corners[at + side] === layer &&
        corners[at + side + 1] === layer;
      pixels[at + 1] = isPlain ? (inks[layer] ?? 0) : inkOf(mixed(colorsAt(at)));
    }
  }
  return pngOf(size, [...palette.keys()], pixels);
}

/** A pixel has the colours of its four corners, which smooths the edges. */
function mixed(colors: readonly number[]): number {
  const seen = colors.filter((color) => color > 0); // what is transparent has no colour to mix in
  const channel = (shift: number) =>
    Math.round(seen.reduce((sum, color) => sum + ((color >>> shift) & 255), 0) / seen.length);
  const alpha = Math.round((seen.length / colors.length) * 255);
  return ((channel(24) << 24) | (channel(16) << 16) | (channel(8) << 8) | alpha) >>> 0;
}

/** The layer on top at each corner of a pixel, counted from 1; 0 where there is none. */
function topLayers(side: number, layers: readonly Layer[]): Uint8Array {
  const top = new Uint8Array(side * side);
  const size = side - 1;
  const cornerAt = (edge: number) => Math.max(0, Math.min(size, Math.round(edge * size)));
  for (const [index, { shape }] of layers.entries()) {
    if (shape === everywhere) {
      top.fill(index + 1);
      continue;
    }
    const [left, upper, right, lower] = shape.box ?? [0, 0, 1, 1];
    for (let y = cornerAt(upper); y <= cornerAt(lower); y++) {
      for (let x = cornerAt(left); x <= cornerAt(right); x++) {
        if (shape(x / size, y / size)) top[y * side + x] = index + 1;
      }
    }
  }
  return top;
}

/** Of pixels that are numbers of colours. */
function pngOf(size: number, colors: readonly number[], pixels: Buffer): Buffer {
  const header = Buffer.alloc(13);
  header.writeUInt32BE(size, 0);
  header.writeUInt32BE(size, 4);
  header.set([8, 3, 0, 0, 0], 8);
  const rgb = colors.flatMap((color) => [color >>> 24, (color >>> 16) & 255, (color >>> 8) & 255]);
  const alphas = colors.map((color) => color & 255);
  const signature = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);
  const parts = [
    chunk("IHDR", header),
    chunk("PLTE", Buffer.from(rgb)),
    chunk("tRNS", Buffer.from(alphas)),
    chunk("IDAT", deflateSync(pixels)),
    chunk("IEND"),
  ];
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
