import type { ReactVirtualizer } from "@tanstack/react-virtual";
import { useEffect, useMemo, useRef } from "react";
import {
  MsgsAboveViewportAction,
  MsgsBelowViewportAction,
  UnreadBadgeAfterOpenClearAction,
} from "../../../actions/message_page";
import { MsgReadAction } from "../../../actions/msg_read";
import { throttled } from "../../../base/debouncer";
import { emit } from "../../../store/store";
import type { MsgListEntry } from "./msg_list_entries";

interface VisibleMsgsOptions {
  readonly chatId: string;
  readonly entries: readonly MsgListEntry[];
  readonly list: ReactVirtualizer<HTMLDivElement, Element>;
  /** Nobody is looking. */
  readonly isPaused: boolean;
}

type Place = "above" | "visible" | "below";

/** How much of a message has to be in view, in pixels from its top. */
const SEEN_FROM = 12;
const PAUSE_MS = 150;

/**
 * Gives a function that looks which messages are in view. Those that have come into view are read, and
 * those that have left it, or were never there, may need a badge that leads to them.
 */
export function useVisibleMsgs(options: VisibleMsgsOptions): () => void {
  const latest = useRef(options);
  useEffect(() => {
    latest.current = options;
  });
  return useMemo(() => {
    const known = new Map<string, Place>();
    let isFirst = true;
    return throttled(() => {
      const { chatId, entries, list, isPaused } = latest.current;
      if (isPaused || entries.length === 0) return;

      const moved: Record<Place, string[]> = { above: [], visible: [], below: [] };
      const placeOf = visiblePlaces(list);
      entries.forEach(({ msgId }, index) => {
        const place = placeOf(index);
        if (known.get(msgId) === place) return;
        known.set(msgId, place);
        moved[place].push(msgId);
      });
      if (!isFirst) emit(new UnreadBadgeAfterOpenClearAction());
      isFirst = false;
      if (moved.visible.length > 0) emit(new MsgReadAction({ chatId, msgIds: moved.visible }));
      if (moved.above.length > 0) emit(new MsgsAboveViewportAction({ msgIds: moved.above }));
      if (moved.below.length > 0) emit(new MsgsBelowViewportAction({ msgIds: moved.below }));
    }, PAUSE_MS);
  }, []);
}

/** From what the list has measured already: nothing is asked of the browser. */
function visiblePlaces(list: VisibleMsgsOptions["list"]): (index: number) => Place {
  const top = list.scrollOffset ?? 0;
  const bottom = top + (list.scrollRect?.height ?? 0);
  const inView = list
    .getVirtualItems()
    .filter(({ start }) => start + SEEN_FROM < bottom && start + SEEN_FROM + 1 > top);
  const first = inView[0]?.index ?? 0;
  const last = inView.at(-1)?.index ?? -1;
  return (index) => (index < first ? "above" : index > last ? "below" : "visible");
}
