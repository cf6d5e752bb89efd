import { type ReactNode, useState } from "react";

interface KeptProps<V> {
  readonly initial: V;
  readonly children: (value: V, keep: (value: V) => void) => ReactNode;
}

/** Holds the value of a piece whose page would hold it otherwise. */
export function Kept<V>({ initial, children }: KeptProps<V>) {
  return children(...useState(initial));
}
