import encodeQR from "qr";
import { fontScale } from "~/common/scale";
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
const CAPTION_TOP = MARGIN + PADDING + AVATAR + 22 + CODE + 20;
const LINE_HEIGHT = 1.55;
const SHARPNESS = 3;
/** Of the code's width: a larger logo would hide too much of it. */
const LOGO_PART = 0.22;

/** Dark on white in every look, as phones need it, and as it goes to others. */
const colors = {
  page: "#f3f3f3",
  card: "#ffffff",
  text: "#1d1d1d",
  quiet: "#8e8e8e",
  awaited: "#ececec",
};

/**
 * Somebody's card with a code, as a picture that can be shown, saved and sent. The place of an avatar that is
 * on its way is kept free.
 */
export async function qrCardPicture(
  card: Omit<QrCard, "avatar">,
  avatar: ImageBitmap | "awaited" | undefined,
): Promise<File> {
  const scale = fontScale();
  const captions = captionLines(card.captions, scale);
  const height = CAPTION_TOP + (captions.at(-1)?.bottom ?? 0) + PADDING + MARGIN;
  const context = contextOf(WIDTH * SHARPNESS, height * SHARPNESS);
  context.scale(SHARPNESS, SHARPNESS);
  box(context, colors.page, 0, 0, WIDTH, height);
  box(context, colors.card, MARGIN, MARGIN, WIDTH - 2 * MARGIN, height - 2 * MARGIN, 16);

  const left = MARGIN + PADDING;
  if (avatar === "awaited") box(context, colors.awaited, left, left, AVATAR, AVATAR, 4);
  else if (avatar) {
    context.save();
    context.beginPath();
    context.roundRect(left, left, AVATAR, AVATAR, 4);
    context.clip();
    context.drawImage(avatar, left, left, AVATAR, AVATAR);
    context.restore();
  }
  const textLeft = avatar ? left + AVATAR + 16 : left;
  const room = WIDTH - left - textLeft;
  const middle = left + AVATAR / 2;
  write(context, card.name, textLeft, middle - 10 * scale, { size: 18 * scale, weight: 500, room });
  const quiet = { size: 14 * scale, color: colors.quiet, room };
  write(context, card.orgName, textLeft, middle + 14 * scale, quiet);

  const codeTop = left + AVATAR + 22;
  drawCode(context, card.link, left, codeTop);
  await drawLogo(context, left + CODE / 2, codeTop + CODE / 2);

  for (const { text, bottom, ...style } of captions) {
    const y = CAPTION_TOP + bottom - (style.size * LINE_HEIGHT) / 2;
    write(context, text, WIDTH / 2, y, { ...style, align: "center", room: WIDTH });
  }
  return new File([await context.canvas.convertToBlob()], "qrcode.png", { type: "image/png" });
}

function contextOf(width: number, height: number): Context {
  const context = new OffscreenCanvas(width, height).getContext("2d");
  if (!context) throw new Error("there is no memory for a picture");
  return context;
}

/** Both captions in as many lines as they take. They matter to their last word. */
function captionLines([purpose, validity]: QrCard["captions"], scale: number) {
  const context = contextOf(1, 1);
  let bottom = 0;
  const linesOf = (text: string, size: number, color: string) => {
    setFont(context, size);
    return wrapped(context, text, WIDTH - 2 * (MARGIN + 12)).map((text) => {
      bottom += size * LINE_HEIGHT;
      return { text, size, color, bottom };
    });
  };
  return [
    ...linesOf(purpose, 14 * scale, colors.text),
    ...linesOf(validity, 13 * scale, colors.quiet),
  ];
}

const words = new Intl.Segmenter(undefined, { granularity: "word" });

function wrapped(context: Context, text: string, room: number): string[] {
  const lines: string[] = [];
  let line = "";
  for (const { segment, isWordLike } of words.segment(text)) {
    // No line begins with a comma.
    if (isWordLike && line && context.measureText(line + segment).width > room) {
      lines.push(line.trimEnd());
      line = "";
    }
    line += segment;
  }
  return [...lines, line];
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
}

function setFont(context: Context, size: number, weight = 400): void {
  context.font = `${weight} ${size}px system-ui, sans-serif`;
}

/** What is longer than its room ends in an ellipsis. */
function write(context: Context, text: string, x: number, y: number, style: TextStyle): void {
  const { size, weight, color = colors.text, align = "left", room } = style;
  setFont(context, size, weight);
  context.fillStyle = color;
  context.textAlign = align;
  context.textBaseline = "middle";
  const letters = Array.from(text);
  while (letters.length > 1 && context.measureText(letters.join("")).width > room) {
    letters.splice(-2, 2, "…");
  }
  context.fillText(letters.join(""), x, y, room);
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
