import { type UIEvent, useState } from "react";

/**
 * Which screenful shows of something that scrolls sideways. Beyond its neighbours nothing needs to be there:
 * `isNear` tells for each, counted from 0.
 */
export function useScreenful() {
  const [current, setCurrent] = useState(0);
  const follow = ({ currentTarget: { scrollLeft, clientWidth } }: UIEvent<HTMLElement>) =>
    setCurrent(Math.round(scrollLeft / clientWidth));
  const isNear = (screenful: number) => Math.abs(screenful - current) <= 1;
  return { current, follow, isNear };
}
