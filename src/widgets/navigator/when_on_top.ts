/**
 * Runs `run` once the layer of an element is on top: at once, or when what lies above has left. Until
 * then nothing in it can take the focus.
 */
export function whenOnTop(element: HTMLElement, run: () => void): void {
  const covered = element.closest("[inert]");
  if (!covered) {
    run();
    return;
  }
  const observer = new MutationObserver(() => {
    observer.disconnect();
    run();
  });
  observer.observe(covered, { attributeFilter: ["inert"] });
}
