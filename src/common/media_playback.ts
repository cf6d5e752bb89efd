import { nav } from "~/base/nav";

let stopPlaying: (() => void) | undefined;
/** Another one with each wish to be heard, or to have silence. */
let latestWish = {};

/** A phone that rings wants to be heard alone, and a microphone to hear nothing of it. */
export function playbackStop(): void {
  latestWish = {};
  stopPlaying?.();
}

/**
 * For what is still to come before it can play. Gives the function that tells whether it may then: not once
 * something else was wanted, or the member has left the page.
 */
export function playbackAwait(): () => boolean {
  const wish = {};
  latestWish = wish;
  const page = nav.topPage;
  return () => wish === latestWish && nav.topPage === page;
}

/**
 * Only one thing sounds at a time. Whoever begins to play says how to end it: that happens when another
 * begins, or the member leaves the page. Gives the function that tells that it has ended by itself.
 */
export function playbackBegin(stop: () => void): () => void {
  playbackStop();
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
