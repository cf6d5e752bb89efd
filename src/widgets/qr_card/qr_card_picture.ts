import encodeQR from "qr";
import { pictureBitmap } from "~/common/picture_bitmap";
import type * as dto from "~/dto";
import logoUrl from "../../../assets/brand/logo.svg?url";

export interface QrCard {
  readonly avatar?: dto.FileImage;
  readonly name: string;
  readonly orgName: string;
  /** What the code says. */
  readonly link: string;
  /** What it is for, and how long it holds. */
  readonly captions: readonly [string, string];
}

/** In the picture's own units, which are smaller than pixels. */
const WIDTH = 350;
const MARGIN = 20;
const PADDING = 36;
const AVATAR = 60;
const CODE = WIDTH - 2 * (MARGIN + PADDING);
const HEIGHT = 2 * (MARGIN + PADDING) + AVATAR + 22 + CODE + 20 + 44;
const SHARPNESS = 3;
/** Of the code's width: a larger logo would hide too much of it. */
const LOGO_PART = 0.22;

/** Dark on white in every look, as phones need it, and as it goes to others. */
const colors = { page: "#f3f3f3", card: "#ffffff", text: "#1d1d1d", quiet: "#8e8e8e" };

/** Somebody's card with a code, as a picture that can be shown, saved and sent. */
export async function qrCardPicture(card: QrCard): Promise<File> {
  const canvas = new OffscreenCanvas(WIDTH * SHARPNESS, HEIGHT * SHARPNESS);
  const context = canvas.getContext("2d");
  if (!context) throw new Error("there is no memory for a picture");
  context.scale(SHARPNESS, SHARPNESS);
  box(context, colors.page, 0, 0, WIDTH, HEIGHT);
  box(context, colors.card, MARGIN, MARGIN, WIDTH - 2 * MARGIN, HEIGHT - 2 * MARGIN, 16);

  const left = MARGIN + PADDING;
  const avatar = card.avatar && (await pictureBitmap(card.avatar));
  if (avatar) {
    context.save();
    context.beginPath();
    context.roundRect(left, left, AVATAR, AVATAR, 4);
    context.clip();
    context.drawImage(avatar, left, left, AVATAR, AVATAR);
    context.restore();
  }
  const textLeft = avatar ? left + AVATAR + 16 : left;
  const room = WIDTH - left - textLeft;
  write(context, card.name, textLeft, left + 22, { size: 18, weight: 500, room });
  write(context, card.orgName, textLeft, left + 46, { size: 14, color: colors.quiet, room });

  const codeTop = left + AVATAR + 22;
  drawCode(context, card.link, left, codeTop);
  await drawLogo(context, left + CODE / 2, codeTop + CODE / 2);

  const [purpose, validity] = card.captions;
  const middle = { align: "center", room: WIDTH - 2 * (MARGIN + 12), isWhole: true } as const;
  const captionTop = codeTop + CODE + 32;
  write(context, purpose, WIDTH / 2, captionTop, { size: 14, ...middle });
  write(context, validity, WIDTH / 2, captionTop + 24, {
    size: 13,
    color: colors.quiet,
    ...middle,
  });
  return new File([await canvas.convertToBlob()], "qrcode.png", { type: "image/png" });
}

type Context = OffscreenCanvasRenderingContext2D;

function box(
  context: Context,
  color: string,
  x: number,
  y: number,
  width: number,
  height: number,
  radius = 0,
): void {
  context.fillStyle = color;
  context.beginPath();
  context.roundRect(x, y, width, height, radius);
  context.fill();
}

interface TextStyle {
  readonly size: number;
  readonly weight?: number;
  readonly color?: string;
  readonly align?: CanvasTextAlign;
  readonly room: number;
  /** Matters to its last word. */
  readonly isWhole?: boolean;
}

/** What is longer than its room ends in an ellipsis, or is written smaller to be whole. */
function write(context: Context, text: string, x: number, y: number, style: TextStyle): void {
  const { size, weight = 400, color = colors.text, align = "left", room, isWhole } = style;
  const setSize = (size: number) => {
    context.font = `${weight} ${size}px system-ui, sans-serif`;
  };
  setSize(size);
  if (isWhole) setSize(size * Math.min(1, room / context.measureText(text).width));
  context.fillStyle = color;
  context.textAlign = align;
  context.textBaseline = "middle";
  const letters = Array.from(text);
  while (!isWhole && letters.length > 1 && context.measureText(letters.join("")).width > room) {
    letters.splice(-2, 2, "…");
  }
  context.fillText(letters.join(""), x, y, room); // a smaller font isn't smaller to the pixel
}

function drawCode(context: Context, link: string, left: number, top: number): void {
  const rows = encodeQR(link, "raw", { ecc: "quartile", border: 1 });
  const size = CODE / rows.length;
  context.fillStyle = colors.text;
  context.beginPath();
  for (const [y, row] of rows.entries()) {
    for (const [x, isDark] of row.entries()) {
      // A little over the edge, or thin lines would show between them.
      if (isDark) context.rect(left + x * size, top + y * size, size + 0.05, size + 0.05);
    }
  }
  context.fill();
}

async function drawLogo(context: Context, x: number, y: number): Promise<void> {
  const logo = new Image();
  logo.src = logoUrl;
  await logo.decode();
  const size = CODE * LOGO_PART;
  box(context, colors.card, x - size / 2 - 4, y - size / 2 - 4, size + 8, size + 8, 8);
  context.drawImage(logo, x - size / 2, y - size / 2, size, size);
}
