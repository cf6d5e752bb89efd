import { useEffect, useEffectEvent, useLayoutEffect, useMemo, useRef, useState } from "react";
import { JumpToMsgClearAction, MsgListAtBottomSetAction } from "../../../actions/message_page";
import { LoadingIcon } from "../../../common/LoadingIcon";
import { useStoreSelector } from "../../../common/useStoreSelector";
import { getChat, getMsg } from "../../../store/lookup";
import { isMsgSentByMe } from "../../../store/msg_predicates";
import { msgPlaceOf } from "../../../store/msg_upsert";
import type { VamuxContext } from "../../../store/records";
import { currentState, emit } from "../../../store/store";
import { LoadMoreListView } from "../../../widgets/LoadMoreListView";
import styles from "./ChatContent.module.css";
import { ChatContentMessageItem } from "./ChatContentMessageItem";
import { MsgListTimeLine } from "./MsgListTimeLine";
import { type MsgListEntry, msgListEntriesBuild } from "./msg_list_entries";
import { UnreadJumpButtons } from "./UnreadJumpButtons";
import { UnreadLine } from "./UnreadLine";
import { bottomThreshold, headHeight, useMsgList } from "./useMsgList";
import { useMsgPaging } from "./useMsgPaging";
import { useVisibleMsgs } from "./useVisibleMsgs";

/** The messages of the open chat, as far as they are loaded. */
export function ChatContent({ chatId }: { chatId: string }) {
  const view = useStoreSelector((state) => chatContentVm(state, chatId), [chatId]);
  const { msgListViewport, backgroundMode = false } = view ?? {};
  const { showsLatest = false, showsOldest = false } = view ?? {};
  const [readPlace] = useState(readPlaceOnOpening);
  const entries = useMemo(
    () => msgListEntriesBuild(msgListViewport, readPlace),
    [msgListViewport, readPlace],
  );
  const showedLatest = usePrevious(showsLatest);
  const { scroller, list } = useMsgList({
    entries,
    isFollowing: showedLatest && !backgroundMode,
  });
  const { loadOlder, loadNewer, loadLatest, isLoadingOlder } = useMsgPaging(chatId);
  const visibleMsgsLook = useVisibleMsgs({
    chatId,
    entries,
    list,
    showsOldest,
    isPaused: backgroundMode,
  });

  const lookAround = () => {
    emit(new MsgListAtBottomSetAction({ atBottom: isAtBottom(scroller.current) }));
    visibleMsgsLook();
  };
  useEffect(lookAround);

  const { jumpToMsgId, myLatestPlace } = view ?? {};
  const jumpToIndex = useEffectEvent((msgId: string) => {
    list.scrollToIndex(
      entries.findIndex((entry) => entry.msgId === msgId),
      { align: "start" },
    );
  });
  useLayoutEffect(() => {
    if (!jumpToMsgId) return;
    jumpToIndex(jumpToMsgId);
    const timer = setTimeout(() => emit(new JumpToMsgClearAction()), JUMP_MS);
    return () => clearTimeout(timer);
  }, [jumpToMsgId]);

  // What I have just sent shows, wherever in the chat I was reading.
  const seenPlace = useRef(myLatestPlace);
  useLayoutEffect(() => {
    if (myLatestPlace === undefined || myLatestPlace === seenPlace.current) return;
    if (!showsLatest) return loadLatest();
    seenPlace.current = myLatestPlace;
    list.scrollToEnd();
  }, [myLatestPlace, showsLatest, list, loadLatest]);

  const firstTime = msgListViewport?.first()?.msgCreatedAt;
  return (
    <div className={styles.content}>
      <LoadMoreListView
        onReachTop={() => {
          if (!showsOldest) loadOlder();
        }}
        onReachBottom={() => {
          if (!showsLatest) loadNewer();
        }}
        onScroll={lookAround}
      >
        <div ref={scroller} className={styles.scroller}>
          <ol ref={list.containerRef} className={styles.rows}>
            <li className={styles.head} style={{ height: headHeight }}>
              {isLoadingOlder && <LoadingIcon />}
              {firstTime && <MsgListTimeLine time={firstTime} />}
            </li>
            {list.getVirtualItems().map(({ index }) => {
              const { msgId, nextTime, isNextUnread } = entries[index] as MsgListEntry;
              return (
                <li key={msgId} ref={list.measureElement} data-index={index} className={styles.row}>
                  <ChatContentMessageItem msgId={msgId} />
                  {nextTime && <MsgListTimeLine time={nextTime} />}
                  {isNextUnread && <UnreadLine />}
                </li>
              );
            })}
          </ol>
        </div>
      </LoadMoreListView>
      <UnreadJumpButtons chatId={chatId} />
    </div>
  );
}

/** As it was when the view was last drawn. */
function usePrevious<V>(value: V): V {
  const previous = useRef(value);
  useEffect(() => {
    previous.current = value;
  });
  return previous.current;
}

function isAtBottom(scroller: HTMLDivElement | null): boolean {
  if (!scroller) return true;
  const { scrollHeight, clientHeight, scrollTop } = scroller;
  return scrollHeight - clientHeight - scrollTop <= bottomThreshold;
}

/** The last place that was read before, or 0 when nothing is new. */
function readPlaceOnOpening(): bigint {
  const { unreadCount, jumpToNextChatSeqId } = currentState().uiMessagePage.unreadBadgeUp;
  return unreadCount > 0n ? msgPlaceOf(jumpToNextChatSeqId) : 0n;
}

/** How long the message that was jumped to is told from the others. */
const JUMP_MS = 1500;

function chatContentVm(state: VamuxContext, chatId: string) {
  const { msgList, msgListViewport, oldestMsgId } = getChat(state, chatId) ?? {};
  const latest = msgList?.last();
  return {
    msgListViewport,
    showsLatest: latest?.msgId === msgListViewport?.last()?.msgId,
    showsOldest: oldestMsgId !== undefined && oldestMsgId === msgListViewport?.first()?.msgId,
    /** Where the newest message stands when it is mine. It keeps the place when the server has it. */
    myLatestPlace: isMsgSentByMe(state, getMsg(state, latest?.msgId))
      ? latest?.chatSeqIdClient
      : undefined,
    jumpToMsgId: state.uiMessagePage.jumpToMsg?.msgId,
    backgroundMode: state.uiGlobal.backgroundMode,
  };
}
