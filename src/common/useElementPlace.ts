import { useCallback } from "react";

/** The `ref` of a place in which an element stands that views don't draw: a player, what a camera sees. */
export function useElementPlace(element: HTMLElement | undefined) {
  return useCallback(
    (place: HTMLElement | null) => {
      if (element) place?.replaceChildren(element);
    },
    [element],
  );
}
