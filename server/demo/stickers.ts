/** A ginger cat in several moods. */
import { eyes, mouths } from "./emojis";
import { ellipse, type Layer, rectangle, type Shape, without } from "./painter";

const pair = (shape: (x: number) => Shape, color: string): Layer[] =>
  [0.24, 0.76].map((x) => ({ color, shape: shape(x) }));

/**
 * A triangle, made by cutting away the points too far from the middle for their height. At the
 * lower edge the outer ear is (0.4 - 0.02) * 0.45 = 0.171 wide to each side, which fits its width
 * of 0.17.
 */
const ear = (tip: number, width: number) => (middle: number) =>
  without(
    rectangle(middle - width, tip, middle + width, 0.4),
    (x, y) => Math.abs(x - middle) > (y - tip) * 0.45,
  );

/**
 * The ears come first so that the face, which starts at 0.15, covers their lower ends.
 */
const head: Layer[] = [
  ...pair(ear(0.02, 0.17), "#d97f27"),
  ...pair(ear(0.1, 0.14), "#f6c6b0"),
  { color: "#f0a24a", shape: ellipse(0.5, 0.55, 0.46, 0.4) },
  ...[0.4, 0.5, 0.6].map((x) => ({ color: "#d97f27", shape: ellipse(x, 0.2, 0.022, 0.07) })),
  { color: "#fff3e2", shape: ellipse(0.5, 0.72, 0.28, 0.2) },
  ...pair((x) => ellipse(x < 0.5 ? x - 0.06 : x + 0.06, 0.62, 0.07, 0.045), "#ee8f7d"),
  { color: "#5b3a1a", shape: ellipse(0.5, 0.555, 0.04, 0.028) },
];

/**
 * Mouth and eyes follow the head, or its fur would hide them.
 */
const cat = (name: string, eye: keyof typeof eyes, mouth: keyof typeof mouths) => ({
  name,
  layers: [...head, ...mouths[mouth], ...eyes[eye]],
});

export const catStickers = [
  cat("喵", "open", "smile"),
  cat("哈哈", "happy", "grin"),
  cat("喜欢", "hearts", "grin"),
  cat("包在我身上", "shades", "smile"),
  cat("偷笑", "wink", "tongue"),
  cat("真的吗", "wide", "round"),
  cat("呜呜", "tears", "sad"),
  cat("哼", "angry", "sad"),
  cat("晚安", "closed", "round"),
];
