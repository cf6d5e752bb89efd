import { nav } from "~/base/nav";

let stopPlaying: (() => void) | undefined;

/** A phone that rings wants to be heard alone. */
export function playbackStop(): void {
  stopPlaying?.();
}

/**
 * Only one thing sounds at a time. Whoever begins to play says how to end it: that happens when another
 * begins, or the member leaves the page. Gives the function that tells that it has ended by itself.
 */
export function playbackBegin(stop: () => void): () => void {
  stopPlaying?.();
  const page = nav.topPage;
  const end = () => {
    leave();
    if (stopPlaying === stopAll) stopPlaying = undefined;
  };
  const stopAll = () => {
    end();
    stop();
  };
  const leave = nav.listen(() => nav.topPage !== page && stopAll());
  stopPlaying = stopAll;
  return end;
}
