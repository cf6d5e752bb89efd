import { useEffect, useEffectEvent } from "react";

/** No keyboard is lower, and nothing else on a phone changes the window by so much. */
const KEYBOARD_HEIGHT = 150;

/** Runs `onGone` when the phone's keyboard leaves the screen, which the focus doesn't tell. */
export function useKeyboardGone(onGone: () => void): void {
  const gone = useEffectEvent(onGone);
  useEffect(() => {
    const { visualViewport } = window;
    if (!visualViewport || !matchMedia("(pointer: coarse)").matches) return;
    let { height } = visualViewport;
    const look = () => {
      if (visualViewport.height - height > KEYBOARD_HEIGHT) gone();
      height = visualViewport.height;
    };
    visualViewport.addEventListener("resize", look);
    return () => visualViewport.removeEventListener("resize", look);
  }, []);
}
