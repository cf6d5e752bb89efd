/*
 * Joins the parts of the open chat's message list. `chatContentVm` reads the store, the loaded
 * messages become entries, and `useRowScroll` tells which range of them `MsgRows` draws. Movement
 * flows back through `look`, which deals with the visible messages, and reaching either end loads
 * more unless that end of the chat is already shown. Jumps, arrival motion and selection work on
 * the same entries and rows. The parent can reach just `latestShow`, through the ref.
 */
import {
  type Ref,
  useEffect,
  useImperativeHandle,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from "react";
import { JumpToMsgClearAction } from "~/actions/messages/message_page";
import { LoadingIcon } from "~/common/LoadingIcon";
import { useStoreSelector } from "~/common/useStoreSelector";
import { footerPanelClose } from "~/pages/chat/footer_panel";
import { getChat, getCurrentChat, getMsg } from "~/store/entries/lookup";
import { isMsgSentByMe } from "~/store/entries/msg_predicates";
import { msgPlaceOf } from "~/store/entries/msg_upsert";
import type { VamuxContext } from "~/store/records";
import { UiMsgSelectMode } from "~/store/records/enums";
import { currentState, emit } from "~/store/store";
import { MsgScroller, msgListShape } from "~/widgets/msg_list/MsgScroller";
import { useArrivalMotion } from "~/widgets/msg_list/useArrivalMotion";
import { useIsPageInView } from "~/widgets/navigator/entry";
import { useRowScroll } from "~/widgets/row_list/useRowScroll";
import styles from "./ChatContent.module.css";
import { MsgRows } from "./MsgRows";
import { msgListEntriesBuild } from "./msg_list_entries";
import { SelectBelowPill } from "./SelectBelowPill";
import { UnreadJumpButtons } from "./UnreadJumpButtons";
import { useMsgJumps } from "./useMsgJumps";
import { useMsgPaging } from "./useMsgPaging";
import { useVisibleMsgs } from "./useVisibleMsgs";

export interface ChatContentHandle {
  /** Shows the newest message, wherever one is reading. */
  latestShow(): void;
}

interface ChatContentProps {
  readonly chatId: string;
  readonly ref?: Ref<ChatContentHandle>;
}

/** The messages of the open chat, as far as they are loaded. */
export function ChatContent({ chatId, ref }: ChatContentProps) {
  const view = useStoreSelector((state) => chatContentVm(state, chatId), [chatId]);
  const { msgListViewport, showsLatest = false, showsOldest = false } = view ?? {};
  // Messages on a covered page or in a backgrounded app are not being watched. This goes into
  // `look` and also stops the list from following new arrivals.
  const isWatched = useIsPageInView() && !view?.backgroundMode;
  // Passed as an initializer, so it is worked out once, at the first draw. The unread line
  // therefore stays where it was while the member reads on and the badge in the store changes.
  const [readPlace] = useState(readPlaceOnOpening);
  const entries = useMemo(
    () => msgListEntriesBuild(msgListViewport, readPlace),
    [msgListViewport, readPlace],
  );
  const showedLatest = usePrevious(showsLatest);
  const look = useVisibleMsgs({ chatId, entries, showsOldest, isWatched });
  // What counts is whether the newest message was shown before this draw. Say the chat ends at 50
  // and the loaded part at 40: loading 41 to 50 makes `showsLatest` true at once, but the reader
  // is still at 40 and must not be pulled down.
  const isFollowing = showedLatest && isWatched;
  const { list, range } = useRowScroll({
    ...msgListShape,
    keys: useMemo(() => entries.map(({ key }) => key), [entries]),
    isFollowing,
    onMove: look,
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: what is seen changes with them
  useEffect(() => look(list), [look, list, entries, isWatched]);
  const { loadOlder, loadNewer, loadLatest, isLoadingOlder, isLoadingNewer } = useMsgPaging(chatId);
  const latestShow = useMsgJumps({
    entries,
    list,
    jumpToMsgId: view?.jumpToMsgId,
    myLatestPlace: view?.myLatestPlace,
    showsLatest,
    loadLatest,
  });

  useImperativeHandle(ref, () => ({ latestShow }), [latestShow]);
  const arrivalRows = useArrivalMotion(list, entries.at(-1)?.key);

  // A drag means the member now moves the list personally, so the jump target is given up along
  // with any open footer panel.
  const dragStarted = () => {
    footerPanelClose();
    if (view?.jumpToMsgId) emit(new JumpToMsgClearAction());
  };

  // With no entry or a single one while messages are awaited, the loading sign for older ones is
  // shown. From two entries on, it depends on paging alone.
  const isOpening = entries.length <= 1 && view?.isAwaitingMsgs; // the newest one is known beforehand
  const firstTime = msgListViewport?.first()?.msgCreatedAt;
  return (
    // biome-ignore lint/a11y: the back key does the same
    <div className={styles.content} onClick={footerPanelClose}>
      <MsgScroller
        list={list}
        rows={arrivalRows}
        firstTime={firstTime}
        isLoadingOlder={isLoadingOlder || Boolean(isOpening)}
        onReachTop={() => {
          if (!showsOldest) loadOlder();
        }}
        onReachBottom={() => {
          if (!showsLatest) loadNewer();
        }}
        onDragStart={dragStarted}
      >
        <MsgRows
          chatId={chatId}
          entries={entries}
          first={range.first}
          last={range.last}
          jumpToMsgId={view?.jumpToMsgId}
          onRow={list.rowWatch}
        />
      </MsgScroller>
      {isLoadingNewer && (
        <div className={styles.loadingNewer}>
          <LoadingIcon />
        </div>
      )}
      {view?.isSelecting && (
        <SelectBelowPill chatId={chatId} entries={entries} rows={arrivalRows} />
      )}
      {entries.length > 0 && <UnreadJumpButtons chatId={chatId} />}
    </div>
  );
}

/** As it was when the view was last drawn. */
function usePrevious<V>(value: V): V {
  // The ref is written after the draw is committed, so reading it during a draw gives the value of
  // the draw before. At the first draw it gives the current value.
  const previous = useRef(value);
  useLayoutEffect(() => {
    previous.current = value;
  });
  return previous.current;
}

/** The last place that was read before, or 0 when nothing is new. */
function readPlaceOnOpening(): bigint {
  const state = currentState();
  const { unreadCount, jumpToNextChatSeqId } = state.uiMessagePage.unreadBadgeUp;
  // With five unread, a read place of 40 and a latest place of 45, the result is 40. If the latest
  // place is 40 too, nothing lies after it and the result is 0.
  const readPlace = msgPlaceOf(jumpToNextChatSeqId);
  const latestPlace = getCurrentChat(state)?.msgList?.last()?.chatSeqIdClient ?? 0n;
  return unreadCount > 0n && readPlace < latestPlace ? readPlace : 0n;
}

function chatContentVm(state: VamuxContext, chatId: string) {
  const { msgList, msgListViewport, oldestMsgId, group } = getChat(state, chatId) ?? {};
  // It is enough that `isRemoved` is set. The loaded part then counts as reaching the oldest
  // message, so the top of the list asks for no more.
  const isOver = group?.isRemoved !== undefined;
  const latest = msgList?.last();
  // In an empty chat both ids compared for `showsLatest` are undefined and so equal, and nothing
  // newer is requested. For the oldest message, undefined is ruled out first, because there it
  // means that the beginning is not known yet.
  return {
    msgListViewport,
    showsLatest: latest?.msgId === msgListViewport?.last()?.msgId,
    showsOldest:
      isOver || (oldestMsgId !== undefined && oldestMsgId === msgListViewport?.first()?.msgId),
    myLatestPlace: isMsgSentByMe(state, getMsg(state, latest?.msgId))
      ? latest?.chatSeqIdClient
      : undefined,
    isAwaitingMsgs: state.uiMessagePage.isAwaitingMsgs,
    jumpToMsgId: state.uiMessagePage.jumpToMsg?.msgId,
    isSelecting: state.uiMessagePage.selectMode !== UiMsgSelectMode.None,
    backgroundMode: state.uiGlobal.backgroundMode,
  };
}
