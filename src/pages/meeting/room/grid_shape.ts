/** How tiles are laid out: in pages side by side, as squares, with a last row that stands in the middle. */

export interface GridShape {
  readonly columns: number;
  readonly rows: number;
}

const SMALLEST_TILE = 150;
const MOST_IN_LINE = 5;
/** Of the bars above and below. */
const BARS_HEIGHT = 146;

/** The most tiles that one page takes on a screen of this size. */
export function gridShape(width: number, screenHeight: number): GridShape {
  const height = screenHeight - BARS_HEIGHT;
  const most = (length: number) => atLeastOne(Math.min(length / SMALLEST_TILE, MOST_IN_LINE));
  const edge = Math.max(width / most(width), height / most(height));
  return {
    columns: Math.min(most(width), atLeastOne(width / edge)),
    rows: Math.min(most(height), atLeastOne(height / edge)),
  };
}

const atLeastOne = (count: number) => Math.max(1, Math.floor(count));

export interface TilePlace {
  readonly page: number;
  /** How many tiles stand beside and below each other on this page. */
  readonly across: number;
  readonly down: number;
  /** From the page's middle to the tile's upper left corner, in tiles. */
  readonly x: number;
  readonly y: number;
}

export function tilePlace(index: number, tileCount: number, shape: GridShape): TilePlace {
  const pageSize = shape.columns * shape.rows;
  const page = Math.floor(index / pageSize);
  const onPage = Math.min(pageSize, tileCount - page * pageSize);
  const down = Math.ceil(onPage / shape.columns);
  const across = Math.ceil(onPage / down);
  const indexOnPage = index % pageSize;
  const row = Math.floor(indexOnPage / across);
  const inRow = Math.min(across, onPage - row * across);
  return { page, across, down, x: (indexOnPage % across) - inRow / 2, y: row - down / 2 };
}
