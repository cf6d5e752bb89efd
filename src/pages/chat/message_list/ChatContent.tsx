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
import { LoadMoreListView } from "~/widgets/LoadMoreListView";
import { useIsPageInView } from "~/widgets/navigator/entry";
import { useRowScroll } from "~/widgets/row_list/useRowScroll";
import styles from "./ChatContent.module.css";
import { MsgListTimeLine } from "./MsgListTimeLine";
import { MsgRows } from "./MsgRows";
import { msgListEntriesBuild } from "./msg_list_entries";
import { SelectBelowPill } from "./SelectBelowPill";
import { UnreadJumpButtons } from "./UnreadJumpButtons";
import { useArrivalMotion } from "./useArrivalMotion";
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
  const isWatched = useIsPageInView() && !view?.backgroundMode;
  const [readPlace] = useState(readPlaceOnOpening);
  const entries = useMemo(
    () => msgListEntriesBuild(msgListViewport, readPlace),
    [msgListViewport, readPlace],
  );
  const showedLatest = usePrevious(showsLatest);
  const look = useVisibleMsgs({ chatId, entries, showsOldest, isWatched });
  const isFollowing = showedLatest && isWatched;
  const { list, range } = useRowScroll({
    beginsAt: "bottom",
    marginBefore: 8,
    marginAfter: headHeight,
    keys: useMemo(() => entries.map(({ key }) => key), [entries]),
    rowHeight: 72,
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
  const arrivalRows = useArrivalMotion(list, entries);

  const dragStarted = () => {
    footerPanelClose();
    if (view?.jumpToMsgId) emit(new JumpToMsgClearAction());
  };

  const isOpening = entries.length <= 1 && view?.isAwaitingMsgs; // the newest one is known beforehand
  const firstTime = msgListViewport?.first()?.msgCreatedAt;
  return (
    // biome-ignore lint/a11y: the back key does the same
    <div className={styles.content} onClick={footerPanelClose}>
      <LoadMoreListView
        threshold={loadAheadPx}
        onReachTop={() => {
          if (!showsOldest) loadOlder();
        }}
        onReachBottom={() => {
          if (!showsLatest) loadNewer();
        }}
        onDragStart={dragStarted}
      >
        <div ref={list.scrollerWatch} className={styles.scroller} data-pulls="from the end">
          <div className={styles.room}>
            <div className={styles.head} style={{ height: headHeight }}>
              {(isLoadingOlder || isOpening) && (
                <span className={styles.loadingOlder}>
                  <LoadingIcon />
                </span>
              )}
              {firstTime && <MsgListTimeLine time={firstTime} />}
            </div>
            <ol ref={arrivalRows} className={styles.rows}>
              <MsgRows
                chatId={chatId}
                entries={entries}
                first={range.first}
                last={range.last}
                jumpToMsgId={view?.jumpToMsgId}
                onRow={list.rowWatch}
              />
            </ol>
          </div>
        </div>
      </LoadMoreListView>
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

/** Room above the first message for its time and the loading sign, in pixels. */
const headHeight = 64;
/** Pages are fetched about a screen before their messages are needed. */
const loadAheadPx = 700;

/** As it was when the view was last drawn. */
function usePrevious<V>(value: V): V {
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
  const readPlace = msgPlaceOf(jumpToNextChatSeqId);
  const latestPlace = getCurrentChat(state)?.msgList?.last()?.chatSeqIdClient ?? 0n;
  return unreadCount > 0n && readPlace < latestPlace ? readPlace : 0n;
}

function chatContentVm(state: VamuxContext, chatId: string) {
  const { msgList, msgListViewport, oldestMsgId, group } = getChat(state, chatId) ?? {};
  const isOver = group?.isRemoved !== undefined;
  const latest = msgList?.last();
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
