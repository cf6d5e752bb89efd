import { type RefObject, startTransition, useEffect, useLayoutEffect, useState } from "react";
import { nav } from "~/base/nav";
import { layersMoved, layersSettled, withOpenCalls } from "./layers";

/** The layers on the screen, on their way to where the stack wants them. */
export function useLayers(ref: RefObject<HTMLDivElement | null>) {
  const [open, setOpen] = useState(nav.entries);
  const [drawn, setDrawn] = useState({ open, layers: layersMoved([], open) });
  let { layers } = drawn;
  if (drawn.open !== open) {
    layers = layersMoved(layers, open);
    setDrawn({ open, layers });
  }

  useEffect(() => {
    // In a transition the page in view stays until the code of the next one has arrived.
    const follow = () => {
      setOpen((shown) => withOpenCalls(shown, nav.entries));
      startTransition(() => setOpen(nav.entries));
    };
    follow();
    return nav.listen(follow);
  }, []);

  useLayoutEffect(() => {
    if (!layers.some((layer) => layer.moving)) return;
    const elements = [...(ref.current?.children ?? [])];
    const animations = elements.flatMap((element) => element.getAnimations());
    let current = true;
    void Promise.allSettled(animations.map((animation) => animation.finished)).then(() => {
      if (current) setDrawn({ open, layers: layersSettled(layers, open) });
    });
    return () => {
      current = false;
    };
  }, [layers, open, ref]);

  return { layers, top: open.findLast((entry) => !entry.isFloating) };
}
