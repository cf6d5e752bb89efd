/** Faces for the members and emblems for the groups, drawn from a few parts. */
import { ellipse, everywhere, type Layer, rectangle, type Shape, without } from "./painter";

const backgrounds = ["#a9c7f7", "#f7c9a9", "#b5e0c0", "#f3b9c4", "#cfc3f2", "#f4dd9a", "#a8dede"];
const skins = ["#f9dcc4", "#f2cdaa", "#e8b98f"];
const hairColors = ["#2b2522", "#3b2a20", "#1d1f27", "#5a4030"];
const clothes = ["#3c6fd1", "#d9534f", "#3d9970", "#6c5bb5", "#30343f", "#e08e2b", "#f3f4f6"];

const face = ellipse(0.5, 0.46, 0.2, 0.24);
const short: Shape[] = [without(ellipse(0.5, 0.38, 0.24, 0.23), ellipse(0.5, 0.53, 0.22, 0.22))];
const parted: Shape[] = [
  without(ellipse(0.5, 0.38, 0.24, 0.23), ellipse(0.58, 0.55, 0.26, 0.25)),
  rectangle(0.27, 0.38, 0.32, 0.5),
];
const long: Shape[] = [
  without(
    (x, y) => ellipse(0.5, 0.42, 0.27, 0.28)(x, y) || rectangle(0.23, 0.42, 0.77, 0.78)(x, y),
    ellipse(0.5, 0.52, 0.19, 0.22),
  ),
];
const bun: Shape[] = [...short, ellipse(0.5, 0.13, 0.1)];
const hairs = [short, long, parted, bun];

const glasses = [0.42, 0.58].map((x) => without(ellipse(x, 0.47, 0.075), ellipse(x, 0.47, 0.055)));

/** The same number always gives the same face. */
export function portrait(seed: number): Layer[] {
  const pick = <T>(list: readonly T[], factor: number) => list[(seed * factor) % list.length] as T;
  const skin = pick(skins, 5);
  const hairColor = pick(hairColors, 3);
  return [
    { color: pick(backgrounds, 1), shape: everywhere },
    { color: pick(clothes, 3), shape: ellipse(0.5, 1.02, 0.4, 0.32) },
    { color: skin, shape: rectangle(0.43, 0.62, 0.57, 0.76) },
    { color: skin, shape: face },
    ...pick(hairs, 1).map((shape) => ({ color: hairColor, shape })),
    { color: "#3a3330", shape: ellipse(0.42, 0.47, 0.022, 0.03) },
    { color: "#3a3330", shape: ellipse(0.58, 0.47, 0.022, 0.03) },
    { color: "#c4695c", shape: without(ellipse(0.5, 0.57, 0.07, 0.05), rectangle(0, 0, 1, 0.575)) },
    ...(seed % 5 === 2 ? glasses.map((shape) => ({ color: "#4a4a55", shape })) : []),
  ];
}

/** Three people on a ground of one colour. */
export function emblem(seed: number): Layer[] {
  const grounds = ["#4a7ff0", "#2fae86", "#ef8b3a", "#8d6be8", "#e2637c", "#3aa6c9"];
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
