/** A set of small faces and things, drawn from a few parts. */
import { ellipse, type Layer, type Shape, without } from "./painter";

const ink = "#5b3a1a";
/**
 * The lighter disc is smaller and sits higher, so the darker one shows as a rim that is 0.04 thick
 * at the bottom and vanishes at the top.
 */
const skin: Layer[] = [
  { color: "#f0a92e", shape: ellipse(0.5, 0.5, 0.46) },
  { color: "#ffd34e", shape: ellipse(0.5, 0.48, 0.44) },
];

/**
 * Puts the same shape at both eyes, 0.16 to either side of the middle. It is moved, not mirrored,
 * so lopsided shapes need another way, as the angry brows do.
 */
const both = (shape: (x: number) => Shape): Shape => {
  const [left, right] = [shape(0.34), shape(0.66)];
  return (x, y) => left(x, y) || right(x, y);
};
/**
 * A crescent: an ellipse with a slightly wider one cut out of it. A positive bend cuts from above
 * and leaves a smile, a negative one cuts from below and leaves a frown. The middle is 0.55 of the
 * bend thick, so a bend of 0.17 gives about 0.09.
 */
const arc = (x: number, y: number, width: number, bend: number): Shape =>
  bend > 0
    ? without(ellipse(x, y, width, bend), ellipse(x, y - bend * 0.55, width * 1.08, bend))
    : without(ellipse(x, y, width, -bend), ellipse(x, y - bend * 0.55, width * 1.08, -bend));
/**
 * The inside of a heart curve. Since y grows downwards in the picture, it is turned over here. The
 * 0.1 lifts the heart a little: with size 0.48 at 0.5, the middle column runs from about 0.21, the
 * notch, to 0.89, the tip.
 */
const heart = (cx: number, cy: number, size: number): Shape => {
  return (px, py) => {
    const x = (px - cx) / size;
    const y = (cy - py) / size + 0.1;
    return (x * x + y * y - 0.5) ** 3 - x * x * y ** 3 * 1.4 <= 0;
  };
};

/**
 * Later layers lie on top, so the white of the wide eyes has to come before the pupils.
 */
export const eyes = {
  open: [{ color: ink, shape: both((x) => ellipse(x, 0.41, 0.05, 0.07)) }],
  happy: [{ color: ink, shape: both((x) => arc(x, 0.44, 0.09, -0.09)) }],
  closed: [{ color: ink, shape: both((x) => arc(x, 0.4, 0.09, 0.07)) }],
  wide: [
    { color: "#ffffff", shape: both((x) => ellipse(x, 0.4, 0.1, 0.12)) },
    { color: ink, shape: both((x) => ellipse(x, 0.4, 0.04)) },
  ],
  wink: [
    { color: ink, shape: ellipse(0.34, 0.41, 0.05, 0.07) },
    { color: ink, shape: arc(0.66, 0.44, 0.09, -0.07) },
  ],
  hearts: [{ color: "#e0364c", shape: both((x) => heart(x, 0.4, 0.13)) }],
  shades: [
    { color: "#2b2d36", shape: both((x) => ellipse(x, 0.41, 0.14, 0.1)) },
    { color: "#2b2d36", shape: (x, y) => Math.abs(x - 0.5) < 0.3 && Math.abs(y - 0.37) < 0.02 },
  ],
  tears: [
    { color: ink, shape: both((x) => arc(x, 0.4, 0.09, 0.07)) },
    { color: "#57b3f2", shape: both((x) => ellipse(x, 0.6, 0.05, 0.14)) },
  ],
  angry: [
    { color: ink, shape: both((x) => ellipse(x, 0.45, 0.05, 0.06)) },
    {
      color: ink,
      // Brows that fall towards the nose: their height is about 0.28 at the outer ends and 0.37 at
      // the inner ones. The distance from the middle mirrors them.
      shape: (x, y) => {
        const fromMiddle = Math.abs(x - 0.5);
        return (
          fromMiddle > 0.07 && fromMiddle < 0.27 && Math.abs(y - 0.4 + fromMiddle * 0.45) < 0.02
        );
      },
    },
  ],
} satisfies Record<string, Layer[]>;

/**
 * The grin and its teeth are cut off at the same height, 0.58, to share one straight upper edge.
 * The tongue starts at 0.71, within the line of the smile, so no gap shows between them.
 */
export const mouths = {
  smile: [{ color: ink, shape: arc(0.5, 0.6, 0.22, 0.17) }],
  grin: [
    { color: "#7d2a22", shape: without(ellipse(0.5, 0.58, 0.25, 0.24), (_, y) => y < 0.58) },
    { color: "#ffffff", shape: without(ellipse(0.5, 0.58, 0.21, 0.08), (_, y) => y < 0.58) },
  ],
  sad: [{ color: ink, shape: arc(0.5, 0.76, 0.18, -0.14) }],
  round: [{ color: "#7d2a22", shape: ellipse(0.5, 0.7, 0.08, 0.1) }],
  flat: [{ color: ink, shape: (x, y) => Math.abs(x - 0.5) < 0.16 && Math.abs(y - 0.68) < 0.02 }],
  tongue: [
    { color: ink, shape: arc(0.5, 0.6, 0.22, 0.17) },
    { color: "#ee6a6f", shape: without(ellipse(0.56, 0.72, 0.09, 0.14), (_, y) => y < 0.71) },
  ],
} satisfies Record<string, Layer[]>;

/**
 * The skin must come first or it would hide the rest. The layer objects are shared between faces,
 * so changing one would change several emojis.
 */
const face = (eye: keyof typeof eyes, mouth: keyof typeof mouths): Layer[] => [
  ...skin,
  ...mouths[mouth],
  ...eyes[eye],
];

/**
 * Circles spread evenly on a ring around the middle, the first to the right. The reach plus the
 * radius must stay below 0.5 to fit: the sun's come to 0.45, and its disc of 0.3 covers their
 * inner ends at 0.27.
 */
const petals = (count: number, reach: number, radius: number): Shape[] =>
  Array.from({ length: count }, (_, i) => {
    const angle = (i / count) * 2 * Math.PI;
    return ellipse(0.5 + reach * Math.cos(angle), 0.5 + reach * Math.sin(angle), radius);
  });

/** In Chinese and English. */
export const emojis: readonly { zh: string; en: string; layers: Layer[] }[] = [
  { zh: "微笑", en: "Smile", layers: face("open", "smile") },
  { zh: "大笑", en: "Laugh", layers: face("happy", "grin") },
  { zh: "眨眼", en: "Wink", layers: face("wink", "smile") },
  { zh: "色", en: "In love", layers: face("hearts", "grin") },
  { zh: "酷", en: "Cool", layers: face("shades", "smile") },
  { zh: "调皮", en: "Cheeky", layers: face("wink", "tongue") },
  { zh: "惊讶", en: "Surprised", layers: face("wide", "round") },
  { zh: "发呆", en: "Blank", layers: face("wide", "flat") },
  { zh: "无语", en: "Speechless", layers: face("closed", "flat") },
  { zh: "难过", en: "Sad", layers: face("open", "sad") },
  { zh: "大哭", en: "Cry", layers: face("tears", "round") },
  { zh: "生气", en: "Angry", layers: face("angry", "sad") },
  { zh: "睡觉", en: "Asleep", layers: face("closed", "round") },
  { zh: "偷笑", en: "Giggle", layers: face("happy", "smile") },
  { zh: "爱心", en: "Heart", layers: [{ color: "#e0364c", shape: heart(0.5, 0.5, 0.48) }] },
  {
    zh: "太阳",
    en: "Sun",
    layers: [
      ...petals(10, 0.36, 0.09).map((shape) => ({ color: "#f7a823", shape })),
      { color: "#ffd34e", shape: ellipse(0.5, 0.5, 0.3) },
    ],
  },
  {
    zh: "花",
    en: "Flower",
    layers: [
      ...petals(6, 0.25, 0.18).map((shape) => ({ color: "#f28bb0", shape })),
      { color: "#ffd34e", shape: ellipse(0.5, 0.5, 0.15) },
    ],
  },
  {
    zh: "气球",
    en: "Balloon",
    layers: [
      {
        color: "#7a6a66",
        // The string sways by 0.02 in roughly one wave down to the edge. It starts at 0.7, above
        // the balloon's lower end at 0.76, and the balloon is painted over it, so the two join.
        shape: (x, y) => y > 0.7 && Math.abs(x - 0.5 - Math.sin(y * 20) * 0.02) < 0.015,
      },
      { color: "#d8404f", shape: ellipse(0.5, 0.4, 0.3, 0.36) },
      { color: "#ef8089", shape: ellipse(0.4, 0.28, 0.07, 0.11) },
    ],
  },
];
