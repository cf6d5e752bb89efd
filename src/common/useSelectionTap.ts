import { type MouseEvent, useRef } from "react";

/** Handlers for what holds texts to select: while one is selected, a tap only ends that. */
export function useSelectionTap(onTap?: (event: MouseEvent) => void) {
  const hadSelection = useRef(false);
  return {
    // The browser may end it before the tap is told, and a mouse that has just selected tells one too.
    onPointerDown() {
      hadSelection.current = isTextSelected();
    },
    onClick(event: MouseEvent) {
      if (hadSelection.current) getSelection()?.removeAllRanges();
      else if (!isTextSelected()) onTap?.(event);
    },
  };
}

const isTextSelected = () => getSelection()?.isCollapsed === false;
