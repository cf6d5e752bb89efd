import type { ReactNode } from "react";

/** Each view has its piece beside it, in a file that ends in ".piece.tsx". */
const files = import.meta.glob<ReactNode>("../**/*.piece.tsx", { eager: true, import: "piece" });
const nameOf = (path: string) => path.replace(/.*\/(.*)\.piece\.tsx/, "$1");

export const pieces = Object.entries(files).map(([path, piece]) => ({ name: nameOf(path), piece }));
