import { record } from "~/base/record";
import { within } from "~/base/within";
import type { ImageCut } from "~/transfer";

/** Of the frame: -1 is its left or upper edge, 1 the right or lower one, 0 neither. */
export interface CropGrip {
  readonly x: -1 | 0 | 1;
  readonly y: -1 | 0 | 1;
}

/** The frame may be that much shorter than the picture's longer side. */
const MOST_ZOOM = 10;

/** A picture that is turned and mirrored, and the frame around what will remain of it. */
export class Crop extends record("Crop", {
  /** Those of the picture before it is turned. */
  fullWidth: 1,
  fullHeight: 1,
  /** The frame stays square. */
  isSquare: false,
  /** Quarters, clockwise. It goes on counting, so that the picture turns the short way on the screen. */
  turns: 0,
  isMirrored: false,
  /** The frame, in pixels of the picture as it stands now. */
  x: 0,
  y: 0,
  width: 1,
  height: 1,
}) {
  /** As much of the picture as the frame can hold. */
  static around({ width, height }: { width: number; height: number }, isSquare: boolean): Crop {
    return new Crop({ fullWidth: width, fullHeight: height, isSquare }).reset();
  }

  /** The size of the picture as it stands now. */
  get size(): { readonly width: number; readonly height: number } {
    const { fullWidth, fullHeight, turns } = this;
    return turns % 2 === 0
      ? { width: fullWidth, height: fullHeight }
      : { width: fullHeight, height: fullWidth };
  }

  /** In whole pixels, which stay as sharp as they are. */
  get cut(): ImageCut {
    const { turns, isMirrored } = this;
    const x = Math.round(this.x);
    const y = Math.round(this.y);
    const width = Math.max(1, Math.round(this.x + this.width) - x);
    const height = Math.max(1, Math.round(this.y + this.height) - y);
    return { turns, isMirrored, x, y, width, height };
  }

  reset(): Crop {
    const { fullWidth, fullHeight, isSquare } = this;
    const side = Math.min(fullWidth, fullHeight);
    const width = isSquare ? side : fullWidth;
    const height = isSquare ? side : fullHeight;
    return this.with({
      turns: 4 * Math.round(this.turns / 4),
      isMirrored: false,
      x: (fullWidth - width) / 2,
      y: (fullHeight - height) / 2,
      width,
      height,
    });
  }

  mirrored(): Crop {
    return this.with({
      isMirrored: !this.isMirrored,
      x: this.size.width - this.x - this.width,
    });
  }

  /** By a quarter, counter-clockwise as one sees it. */
  turned(): Crop {
    return this.with({
      turns: this.turns + (this.isMirrored ? 1 : -1),
      x: this.y,
      y: this.size.width - this.x - this.width,
      width: this.height,
      height: this.width,
    });
  }

  moved(dx: number, dy: number): Crop {
    return this.with({
      x: within(this.x + dx, 0, this.size.width - this.width),
      y: within(this.y + dy, 0, this.size.height - this.height),
    });
  }

  /** Larger by the factor. The point at these fractions of the frame stays where it is. */
  zoomed(factor: number, atX = 0.5, atY = 0.5): Crop {
    const { width, height, size } = this;
    const most = Math.min(size.width / width, size.height / height);
    const least = Math.min(1, this.shortest / Math.min(width, height));
    const scale = within(1 / factor, least, most);
    return this.with({ width: width * scale, height: height * scale }).moved(
      atX * width * (1 - scale),
      atY * height * (1 - scale),
    );
  }

  /** One of its edges or corners is pulled. */
  pulled(grip: CropGrip, dx: number, dy: number): Crop {
    const { x, y, shortest, size, isSquare } = this;
    const roomX = grip.x < 0 ? x + this.width : size.width - x;
    const roomY = grip.y < 0 ? y + this.height : size.height - y;
    let width = this.width + grip.x * dx;
    let height = this.height + grip.y * dy;
    if (isSquare) {
      width = within((width + height) / 2, shortest, Math.min(roomX, roomY));
      height = width;
    } else {
      width = within(width, shortest, roomX);
      height = within(height, shortest, roomY);
    }
    return this.with({
      x: grip.x < 0 ? x + this.width - width : x,
      y: grip.y < 0 ? y + this.height - height : y,
      width,
      height,
    });
  }

  private get shortest(): number {
    const { fullWidth, fullHeight } = this;
    const side = Math.max(1, Math.max(fullWidth, fullHeight) / MOST_ZOOM);
    return Math.min(fullWidth, fullHeight, side);
  }
}
