type SizeListener = (element: Element) => void;

const listeners = new Map<Element, SizeListener>();
let observer: ResizeObserver | undefined;

/**
 * Calls `listener` with the element's first size and whenever it changes, until the returned function is
 * called. All elements share one observer, so that a long list can watch each of its rows.
 */
export function listenToSize(element: Element, listener: SizeListener): () => void {
  observer ??= new ResizeObserver((entries) => {
    for (const { target } of entries) listeners.get(target)?.(target);
  });
  listeners.set(element, listener);
  observer.observe(element);
  return () => {
    listeners.delete(element);
    observer?.unobserve(element);
  };
}
