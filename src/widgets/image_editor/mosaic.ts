interface Pixels {
  readonly width: number;
  readonly height: number;
  /** Red, green, blue and alpha of each, row by row. */
  readonly data: Uint8ClampedArray<ArrayBuffer>;
}

/** Of each side of a block, in pixels. */
export const BLOCK = 8;

/** A pixel for each block of the picture, in the mean colour of what lies below it. */
export function mosaicOf({ width, height, data }: Pixels): Pixels {
  const columns = Math.ceil(width / BLOCK);
  const rows = Math.ceil(height / BLOCK);
  const sums = new Uint32Array(columns * rows * 4);
  for (let y = 0, at = 0; y < height; y++) {
    const row = Math.floor(y / BLOCK) * columns;
    for (let x = 0; x < width; x++, at += 4) {
      const block = (row + Math.floor(x / BLOCK)) * 4;
      for (let channel = 0; channel < 4; channel++) {
        sums[block + channel] = (sums[block + channel] ?? 0) + (data[at + channel] ?? 0);
      }
    }
  }
  const sideOf = (length: number, block: number) => Math.min(BLOCK, length - block * BLOCK);
  const means = sums.map((sum, at) => {
    const block = Math.floor(at / 4);
    const count = sideOf(width, block % columns) * sideOf(height, Math.floor(block / columns));
    return sum / count;
  });
  return { width: columns, height: rows, data: new Uint8ClampedArray(means) };
}
