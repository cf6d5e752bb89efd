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
  /** The first entry is the first message of the chat. */
  readonly showsOldest: boolean;
  /** Somebody is looking. */
  readonly isWatched: boolean;
}

type Place = "above" | "visible" | "below";

/** How much of a message has to be in view, in pixels from its top. */
const SEEN_PX = 12;
const PERIOD_MS = 150;

/**
 * Gives a function that looks which messages are in view, to be called after every movement. Those that
 * have come into view are read; those that have left it, or were never there, may need a badge that
 * leads to them.
 */
export function useVisibleMsgs(options: VisibleMsgsOptions): () => void {
  const latest = useRef(options);
  useEffect(() => {
    latest.current = options;
  });
  return useMemo(() => {
    const known = new Map<string, Place>();
    let isOpening = true;
    return throttled(() => {
      const { chatId, entries, list, showsOldest, isWatched } = latest.current;
      if (!isWatched || entries.length === 0) return;

      const moved: Record<Place, string[]> = { above: [], visible: [], below: [] };
      const [first, last] = visibleRange(list);
      entries.forEach(({ msgId }, index) => {
        const place = index < first ? "above" : index > last ? "below" : "visible";
        if (known.get(msgId) === place) return;
        known.set(msgId, place);
        moved[place].push(msgId);
      });
      if (!isOpening) emit(new UnreadBadgeAfterOpenClearAction());
      // At first only the newest message may be there; the others follow from the server.
      if (first > 0 || showsOldest) isOpening = false;
      if (moved.visible.length > 0) emit(new MsgReadAction({ chatId, msgIds: moved.visible }));
      if (moved.above.length > 0) emit(new MsgsAboveViewportAction({ msgIds: moved.above }));
      if (moved.below.length > 0) emit(new MsgsBelowViewportAction({ msgIds: moved.below }));
    }, PERIOD_MS);
  }, []);
}

/** From the sizes that the list knows already: measuring rows would cost the browser a layout. */
function visibleRange(list: VisibleMsgsOptions["list"]): [first: number, last: number] {
  const top = list.scrollElement?.scrollTop ?? 0;
  const bottom = top + (list.scrollElement?.clientHeight ?? 0);
  const first = list.getVirtualItemForOffset(top);
  const last = list.getVirtualItemForOffset(bottom);
  if (!first || !last) return [0, -1];
  return [
    first.start + SEEN_PX < top ? first.index + 1 : first.index,
    last.start + SEEN_PX < bottom ? last.index : last.index - 1,
  ];
}
