import PhotoSwipe from "photoswipe";
import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from "react";
import { createPortal } from "react-dom";
import { pageClear } from "~/widgets/navigator/page_clear";
import "photoswipe/photoswipe.css";
import styles from "./MediaPager.module.css";

export interface MediaPage {
  readonly key: string;
  /** In pixels, as far as it is known. */
  readonly width: number;
  readonly height: number;
}

interface MediaPagerProps<Page extends MediaPage> {
  readonly pages: readonly Page[];
  readonly initialIndex: number;
  /** Fills its place, which has the page's proportions. Only what is in view and beside it is drawn. */
  readonly draw: (page: Page, isCurrent: boolean) => ReactNode;
  readonly onChange?: (index: number) => void;
  readonly onTap: () => void;
  /** It was pulled down, which it can't be without this. */
  readonly onClose?: () => void;
}

/** Pictures and the like, one beside the other, to swipe through and to zoom into with two fingers. */
export function MediaPager<Page extends MediaPage>(props: MediaPagerProps<Page>) {
  const { pages, initialIndex, draw } = props;
  const stage = useRef<HTMLDivElement>(null);
  const [places, setPlaces] = useState<ReadonlyMap<number, Element>>(new Map());
  const [current, setCurrent] = useState(initialIndex);
  const change = useEffectEvent((index: number) => {
    setCurrent(index);
    props.onChange?.(index);
  });
  const tap = useEffectEvent((event: PointerEvent) => {
    if (!(event.target as Element).closest("button")) props.onTap();
  });
  const close = useEffectEvent(() => props.onClose?.());
  const begin = useEffectEvent((place: HTMLElement) => {
    const viewer = viewerIn(place, pages, initialIndex, tap, Boolean(props.onClose));
    viewer.on("contentLoad", (event) => {
      event.preventDefault();
      const { content } = event;
      content.element ??= Object.assign(document.createElement("div"), { className: "pswp__img" });
      setPlaces((places) => new Map(places).set(content.index, content.element as Element));
    });
    viewer.on("change", () => change(viewer.currIndex));
    viewer.init();
    return viewer;
  });

  useEffect(() => {
    if (!stage.current) return;
    const viewer = begin(stage.current);
    const pulled = () => close();
    viewer.on("close", pulled);
    return () => {
      viewer.off("close", pulled); // it also tells when it is taken away
      viewer.destroy();
    };
  }, []);

  return (
    <div ref={stage} className={styles.pager}>
      {[current - 1, current, current + 1].map((index) => {
        const page = pages[index];
        const place = places.get(index);
        return (
          page &&
          place &&
          createPortal(
            <div className={styles.page}>{draw(page, index === current)}</div>,
            place,
            page.key,
          )
        );
      })}
    </div>
  );
}

function viewerIn(
  place: HTMLElement,
  pages: readonly MediaPage[],
  index: number,
  tap: (event: PointerEvent) => void,
  canClose: boolean,
): PhotoSwipe {
  const tapped = (_: unknown, event: PointerEvent) => tap(event);
  const viewer = new PhotoSwipe({
    dataSource: [...pages], // their sizes are read when they come close
    index,
    appendToEl: place,
    getViewportSizeFn: () => ({ x: place.clientWidth, y: place.clientHeight }),
    // The page around it has a motion of its own. What was pulled away fades where it is.
    showHideAnimationType: "fade",
    showAnimationDuration: 0,
    hideAnimationDuration: 200,
    bgOpacity: 1,
    loop: false,
    closeOnVerticalDrag: canClose,
    pinchToClose: canClose,
    // A double tap shows details, two fingers show each pixel.
    secondaryZoomLevel: ({ fit, fill }) => Math.max(fill, fit * 2.5),
    maxZoomLevel: ({ fill }) => fill * 8.1,
    tapAction: tapped,
    imageClickAction: tapped,
    bgClickAction: tapped,
    doubleTapAction: "zoom",
    wheelToZoom: true,
    // Buttons, focus and the back key belong to the page.
    arrowPrev: false,
    arrowNext: false,
    zoom: false,
    close: false,
    counter: false,
    escKey: false,
    trapFocus: false,
    returnFocus: false,
  });
  const darken = viewer.applyBgOpacity.bind(viewer);
  viewer.applyBgOpacity = (opacity) => {
    darken(opacity);
    pageClear(place, opacity < 1);
  };
  viewer.addFilter("isContentZoomable", () => true);
  viewer.addFilter("useContentPlaceholder", () => false);
  // While a page still settles, a button on it would lose its tap.
  viewer.on("pointerDown", ({ originalEvent: { target } }) => {
    if (!(target as Element).closest("button") || !viewer.mainScroll.isShifted()) return;
    viewer.mainScroll.moveIndexBy(0);
    viewer.appendHeavy();
  });
  // On a wide window the app stands somewhere in the middle.
  const follow = () => {
    const { left, top } = place.getBoundingClientRect();
    Object.assign(viewer.offset, { x: left + scrollX, y: top + scrollY });
  };
  viewer.on("updateScrollOffset", follow);
  viewer.on("initialLayout", follow);
  return viewer;
}
