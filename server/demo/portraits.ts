/** Pictures for the members and emblems for the groups, drawn from a few parts. */
import { ellipse, everywhere, type Layer, rectangle, type Shape, without } from "./painter";

/**
 * Grounds and clothes have seven colours each, so a ground of index g comes with the clothes of
 * index 3g % 7: ground 1 goes with clothes 3. Adding a colour to one of these lists changes the
 * look of many existing seeds.
 */
const grounds = ["#a9c7f7", "#f7c9a9", "#b5e0c0", "#f3b9c4", "#cfc3f2", "#f4dd9a", "#a8dede"];
const skins = [
  { face: "#f9dcc4", shade: "#eabf9f" },
  { face: "#f2cdaa", shade: "#dfae86" },
  { face: "#e8b98f", shade: "#d09c70" },
];
const hairColors = ["#2b2522", "#3b2a20", "#1d1f27", "#5a4030", "#33302f"];
const clothes = ["#3c6fd1", "#d9534f", "#3d9970", "#6c5bb5", "#30343f", "#e08e2b", "#7b8794"];

/**
 * The two centres lie 0.08 to either side of the axis at 0.5, which keeps brows, eyes and glasses
 * in line.
 */
const pair = (shape: (x: number) => Shape): Shape[] => [shape(0.42), shape(0.58)];
/** What lies behind the face, and the fringe over it. */
interface Hair {
  readonly behind: readonly Shape[];
  readonly fringe: readonly Shape[];
}
const head = ellipse(0.5, 0.38, 0.24, 0.23);
/**
 * The opening starts at 0.53 - 0.22 = 0.31 and the head at 0.15, so the hair left between them
 * covers the top of the face, which starts at 0.22.
 */
const straight = without(head, ellipse(0.5, 0.53, 0.22, 0.22));
const parted = without(head, ellipse(0.59, 0.55, 0.27, 0.25));
const down = (width: number, end: number) => [
  ellipse(0.5, 0.42, width, 0.28),
  rectangle(0.5 - width, 0.42, 0.5 + width, end),
];
const hairs: Readonly<Record<"men" | "women", readonly Hair[]>> = {
  men: [
    { behind: [], fringe: [straight] },
    { behind: [], fringe: [parted, rectangle(0.27, 0.38, 0.31, 0.47)] },
    {
      behind: [],
      fringe: [without(ellipse(0.5, 0.36, 0.22, 0.19), ellipse(0.5, 0.56, 0.26, 0.26))],
    },
    {
      behind: [ellipse(0.42, 0.2, 0.1, 0.07), ellipse(0.55, 0.19, 0.12, 0.08)],
      fringe: [straight],
    },
  ],
  women: [
    { behind: down(0.26, 0.8), fringe: [straight] },
    { behind: down(0.25, 0.62), fringe: [parted] },
    { behind: [ellipse(0.5, 0.13, 0.1)], fringe: [straight] },
    { behind: down(0.25, 0.8), fringe: [parted] },
    { behind: down(0.26, 0.6), fringe: [straight] },
  ],
};

/** The same name and number always give the same face. */
export function portrait(name: string, seed: number): Layer[] {
  // Needs a whole seed from 0 up, or the index finds nothing. No factor shares a divisor with its
  // list's length, so each entry can come up. Seed 4 takes ground 4, skin 20 % 3 = 2 and clothes
  // 12 % 7 = 5.
  const pick = <T>(list: readonly T[], factor: number) => list[(seed * factor) % list.length] as T;
  const skin = pick(skins, 5);
  const hairColor = pick(hairColors, 3);
  const isWoman = womansName.test(name);
  const hair = pick(isWoman ? hairs.women : hairs.men, 1);
  const layers = (color: string, shapes: readonly Shape[]) =>
    shapes.map((shape) => ({ color, shape }));
  // Runs from back to front: the ground would cover whatever came before it, the face has to hide
  // the long hair behind it, and the fringe has to lie over the face. The mouth is an ellipse cut
  // off above 0.59, which leaves a smile.
  return [
    { color: pick(grounds, 1), shape: everywhere },
    ...layers(hairColor, hair.behind),
    { color: pick(clothes, 3), shape: ellipse(0.5, 1.04, 0.4, 0.32) },
    ...(!isWoman && seed % 3 === 1 ? suit : []),
    ...layers(skin.shade, [rectangle(0.43, 0.6, 0.57, 0.75), ellipse(0.5, 0.75, 0.07, 0.04)]),
    ...layers(skin.shade, [ellipse(0.3, 0.48, 0.03, 0.045), ellipse(0.7, 0.48, 0.03, 0.045)]),
    { color: skin.face, shape: ellipse(0.5, 0.46, 0.2, 0.24) },
    ...layers(hairColor, hair.fringe),
    ...layers(
      hairColor,
      pair((x) => ellipse(x, 0.415, 0.036, isWoman ? 0.007 : 0.011)),
    ),
    ...layers(
      "#3a3330",
      pair((x) => ellipse(x, 0.47, 0.021, 0.028)),
    ),
    ...layers(
      "#ffffff",
      pair((x) => ellipse(x + 0.007, 0.461, 0.007)),
    ),
    { color: skin.shade, shape: ellipse(0.5, 0.53, 0.016, 0.011) },
    {
      color: isWoman ? "#cf5f5c" : "#b9695a",
      shape: without(ellipse(0.5, 0.585, 0.065, 0.045), rectangle(0, 0, 1, 0.59)),
    },
    ...(seed % 5 === 2 ? layers("#4a4a55", glasses) : []),
  ];
}

/** Names that end so are mostly women's. */
const womansName = /[敏燕丽怡桐静婷洁雪甜媛娟晴思然雨青芳娜艳慧玲秀霞萍莉琳瑶颖a]$/;

const suit: Layer[] = [
  { color: "#ffffff", shape: ellipse(0.5, 0.82, 0.09, 0.16) },
  { color: "#8f2727", shape: ellipse(0.5, 0.93, 0.022, 0.14) },
];
/**
 * The lenses end at 0.42 + 0.068 = 0.488 and start again at 0.512, so the bridge from 0.485 to
 * 0.515 touches both.
 */
const glasses = [
  ...pair((x) => without(ellipse(x, 0.47, 0.068), ellipse(x, 0.47, 0.056))),
  rectangle(0.485, 0.462, 0.515, 0.474),
];

/** Three people on a ground of one colour. */
export function emblem(seed: number): Layer[] {
  const grounds = ["#4a7ff0", "#2fae86", "#ef8b3a", "#8d6be8", "#e2637c", "#3aa6c9"];
  // The middle one comes last because the shoulders overlap: the left pair reaches 0.27 + 0.19 =
  // 0.46, the middle pair starts at 0.31.
  const people = [
    { x: 0.27, y: 0.44, color: "#dfe8ff" },
    { x: 0.73, y: 0.44, color: "#dfe8ff" },
    { x: 0.5, y: 0.38, color: "#ffffff" },
  ];
  return [
    { color: grounds[seed % grounds.length] as string, shape: everywhere },
    ...people.flatMap(({ x, y, color }) => [
      { color, shape: ellipse(x, y, 0.11) },
      { color, shape: without(ellipse(x, y + 0.34, 0.19, 0.2), rectangle(0, 0.74, 1, 1)) },
    ]),
  ];
}
