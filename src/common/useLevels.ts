import { useCallback, useEffect, useRef, useState } from "react";

/** The second tap of two comes sooner, and meets the same place. */
const DOUBLE_TAP_MS = 300;
const DOUBLE_TAP_PX = 30;

/**
 * The way down through levels, each of which takes the place of the one above at once. The second tap of two
 * quick ones was meant for a row that is gone by then, and does nothing to the one that has come.
 */
export function useLevels<Level>(top: readonly Level[]) {
  const [path, setPath] = useState(top);
  const latestTap = useRef<MouseEvent>(undefined);
  const enteringTap = useRef<MouseEvent>(undefined);
  useEffect(() => {
    const take = (tap: MouseEvent) => {
      if (isSecondOf(enteringTap.current, tap)) tap.stopPropagation();
      latestTap.current = tap;
    };
    addEventListener("click", take, { capture: true });
    return () => removeEventListener("click", take, { capture: true });
  }, []);
  return {
    path,
    enter: useCallback((level: Level) => {
      enteringTap.current = latestTap.current;
      setPath((before) => [...before, level]);
    }, []),
    /** Goes back up until the path has so many levels. */
    leaveTo: useCallback((length: number) => setPath((before) => before.slice(0, length)), []),
    /** Says anew what each level is. */
    renew: useCallback(
      (change: (level: Level) => Level) => setPath((before) => before.map(change)),
      [],
    ),
  };
}

function isSecondOf(first: MouseEvent | undefined, tap: MouseEvent): boolean {
  if (!first || tap.timeStamp - first.timeStamp > DOUBLE_TAP_MS) return false;
  return Math.hypot(tap.clientX - first.clientX, tap.clientY - first.clientY) < DOUBLE_TAP_PX;
}
