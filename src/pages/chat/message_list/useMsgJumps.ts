import { useEffect, useEffectEvent, useLayoutEffect, useReducer, useRef } from "react";
import { JumpToMsgClearAction } from "~/actions/messages/message_page";
import { emit } from "~/store/store";
import type { RowScroll } from "~/widgets/row_list/row_scroll";
import type { MsgListEntry } from "./msg_list_entries";

interface MsgJumpsOptions {
  readonly entries: readonly MsgListEntry[];
  readonly list: RowScroll;
  /** The message that was asked for. */
  readonly jumpToMsgId: string | undefined;
  /** The place of the newest message, when it is mine. It keeps that once the server has it. */
  readonly myLatestPlace: bigint | undefined;
  readonly showsLatest: boolean;
  readonly loadLatest: () => void;
}

/** How long the message that was asked for is told from the others. */
const JUMP_MS = 1500;

/**
 * Scrolls to the message that was asked for, and to what I have just sent wherever I was reading. Gives
 * the function that shows the newest message.
 */
export function useMsgJumps(options: MsgJumpsOptions): () => void {
  const { entries, list, jumpToMsgId, myLatestPlace, showsLatest, loadLatest } = options;

  const jumpTo = useEffectEvent((jumpMsgId: string) => {
    const index = entries.findIndex(({ msgId }) => msgId === jumpMsgId);
    if (index >= 0) list.toRow(index);
  });
  useLayoutEffect(() => {
    if (jumpToMsgId) jumpTo(jumpToMsgId);
  }, [jumpToMsgId]);
  useEffect(() => {
    if (!jumpToMsgId) return;
    const timer = setTimeout(() => emit(new JumpToMsgClearAction()), JUMP_MS);
    return () => clearTimeout(timer);
  }, [jumpToMsgId]);

  const shownPlace = useRef(myLatestPlace);
  useLayoutEffect(() => {
    // An older one is the newest again when those after it were deleted.
    if (myLatestPlace === undefined || myLatestPlace <= (shownPlace.current ?? 0n)) return;
    if (!showsLatest) return loadLatest();
    shownPlace.current = myLatestPlace;
    list.toBeginning();
  }, [myLatestPlace, showsLatest, list, loadLatest]);

  const [wishes, latestShow] = useReducer((count: number) => count + 1, 0);
  const wishesMet = useRef(wishes);
  useLayoutEffect(() => {
    if (wishes === wishesMet.current) return;
    if (!showsLatest) return loadLatest();
    wishesMet.current = wishes;
    list.toBeginning();
  }, [wishes, showsLatest, list, loadLatest]);
  return latestShow;
}
