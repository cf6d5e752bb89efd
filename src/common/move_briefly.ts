/**
 * Runs a short motion of something that can be tapped. Chromium keeps the style of what moves from one
 * motion to the next, and with it that the page was inert when something lay above: from then on no tap
 * reached the rows. Whatever is about to change is styled anew.
 */
export function moveBriefly(
  element: HTMLElement,
  keyframes: Keyframe[] | PropertyIndexedKeyframes,
  options: KeyframeAnimationOptions,
): void {
  element.style.willChange = "transform, opacity";
  element.animate(keyframes, options).onfinish = () => {
    element.style.willChange = "";
  };
}
