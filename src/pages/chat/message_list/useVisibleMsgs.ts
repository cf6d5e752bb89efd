import { useMemo, useRef } from "react";
import {
  MsgListAtBottomSetAction,
  MsgsAboveViewportAction,
  MsgsBelowViewportAction,
  UnreadBadgeAfterOpenClearAction,
} from "~/actions/messages/message_page";
import { MsgReadAction } from "~/actions/messages/msg_read";
import { throttled } from "~/base/debouncer";
import { whenPainted } from "~/common/when_idle";
import { currentState, emit } from "~/store/store";
import type { RowScroll } from "~/widgets/row_list/row_scroll";
import type { MsgListEntry } from "./msg_list_entries";

interface VisibleMsgsOptions {
  readonly chatId: string;
  readonly entries: readonly MsgListEntry[];
  /** The first message is the first of the chat. */
  readonly showsOldest: boolean;
  /** Somebody is looking. */
  readonly isWatched: boolean;
}

type Place = "above" | "visible" | "below";

/** How much of a message has to be in view, in pixels from its top. */
const SEEN_PX = 12;
const PERIOD_MS = 150;

/**
 * Tells what of the chat is in view: whether that is its end, which messages are read by that, and which
 * may need a badge that leads to them. Gives the function to be called after every movement.
 */
export function useVisibleMsgs(options: VisibleMsgsOptions): (list: RowScroll) => void {
  const latest = useRef(options);
  // While drawing, as the list does it: both have to speak of the same messages at any moment.
  latest.current = options;
  return useMemo(() => lookAt(latest), []);
}

function lookAt(latest: { readonly current: VisibleMsgsOptions }) {
  const known = new Map<string, Place>();
  let isOpening = true;
  let list: RowScroll;

  const msgsReport = () => {
    const { chatId, entries, showsOldest, isWatched } = latest.current;
    if (!isWatched || entries.length === 0) return;

    const moved: Record<Place, string[]> = { above: [], visible: [], below: [] };
    const { first, last } = list.visible(SEEN_PX);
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
  };
  // On its way to another message the list passes some that nobody gets to see.
  const msgsLook = throttled(() => void whenPainted().then(msgsReport), PERIOD_MS);

  return (moved: RowScroll) => {
    list = moved;
    const atBottom = latest.current.isWatched && list.isNearBeginning;
    if (atBottom !== currentState().uiMessagePage.atMsgListBottom) {
      emit(new MsgListAtBottomSetAction({ atBottom }));
    }
    msgsLook();
  };
}
