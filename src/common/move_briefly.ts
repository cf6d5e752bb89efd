/**
 * A short motion of something that one can tap; none for those who want their phone to keep still. After
 * `animate` alone Chromium may go on taking it for inert, as it was while another page lay above, and then no
 * tap reaches it any more. What has told that it will change is styled anew.
 */
export function moveBriefly(
  element: HTMLElement,
  keyframes: Keyframe[] | PropertyIndexedKeyframes,
  options: KeyframeAnimationOptions,
): void {
  if (matchMedia("(prefers-reduced-motion: reduce)").matches) return;
  element.style.willChange = "transform, opacity";
  element.animate(keyframes, options).onfinish = () => {
    element.style.willChange = "";
  };
}
