import { useEffect, useMemo, useRef, useState } from "react";
import { JumpToMsgClearAction, MsgListAtBottomSetAction } from "../../../actions/message_page";
import { LoadingIcon } from "../../../common/LoadingIcon";
import { useStoreSelector } from "../../../common/useStoreSelector";
import { getChat, getMsg } from "../../../store/lookup";
import { isMsgSentByMe } from "../../../store/msg_predicates";
import { msgPlaceOf } from "../../../store/msg_upsert";
import type { VamuxContext } from "../../../store/records";
import { currentState, emit } from "../../../store/store";
import { LoadMoreListView } from "../../../widgets/LoadMoreListView";
import { useIsPageInView } from "../../../widgets/navigator/entry";
import { footerPanelClose } from "../footer_panel";
import styles from "./ChatContent.module.css";
import { ChatContentMessageItem } from "./ChatContentMessageItem";
import { MsgListTimeLine } from "./MsgListTimeLine";
import { type MsgListEntry, msgListEntriesBuild } from "./msg_list_entries";
import { UnreadJumpButtons } from "./UnreadJumpButtons";
import { UnreadLine } from "./UnreadLine";
import { useMsgJumps } from "./useMsgJumps";
import { bottomThreshold, headHeight, useMsgList } from "./useMsgList";
import { useMsgPaging } from "./useMsgPaging";
import { useVisibleMsgs } from "./useVisibleMsgs";

/** The messages of the open chat, as far as they are loaded. */
export function ChatContent({ chatId }: { chatId: string }) {
  const view = useStoreSelector((state) => chatContentVm(state, chatId), [chatId]);
  const { msgListViewport, showsLatest = false, showsOldest = false } = view ?? {};
  const isWatched = useIsPageInView() && !view?.backgroundMode;
  const [readPlace] = useState(readPlaceOnOpening);
  const entries = useMemo(
    () => msgListEntriesBuild(msgListViewport, readPlace),
    [msgListViewport, readPlace],
  );
  const showedLatest = usePrevious(showsLatest);
  const { scroller, list } = useMsgList({ entries, isFollowing: showedLatest && isWatched });
  const { loadOlder, loadNewer, loadLatest, isLoadingOlder, isLoadingNewer } = useMsgPaging(chatId);
  const visibleMsgsLook = useVisibleMsgs({ chatId, entries, list, showsOldest, isWatched });
  useMsgJumps({
    entries,
    list,
    jumpToMsgId: view?.jumpToMsgId,
    myLatestPlace: view?.myLatestPlace,
    showsLatest,
    loadLatest,
  });

  const lookAround = () => {
    emit(new MsgListAtBottomSetAction({ atBottom: isWatched && isAtBottom(scroller.current) }));
    visibleMsgsLook();
  };
  useEffect(lookAround);

  const dragStarted = () => {
    footerPanelClose();
    if (view?.jumpToMsgId) emit(new JumpToMsgClearAction());
  };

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
        onScroll={lookAround}
        onDragStart={dragStarted}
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
                  <ChatContentMessageItem
                    chatId={chatId}
                    msgId={msgId}
                    isJumpTarget={msgId === view?.jumpToMsgId}
                  />
                  {nextTime && <MsgListTimeLine time={nextTime} />}
                  {isNextUnread && <UnreadLine />}
                </li>
              );
            })}
          </ol>
        </div>
      </LoadMoreListView>
      {isLoadingNewer && (
        <div className={styles.loadingNewer}>
          <LoadingIcon />
        </div>
      )}
      <UnreadJumpButtons chatId={chatId} />
    </div>
  );
}

/** Pages are fetched about a screen before their messages are needed. */
const loadAheadPx = 700;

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

function chatContentVm(state: VamuxContext, chatId: string) {
  const { msgList, msgListViewport, oldestMsgId } = getChat(state, chatId) ?? {};
  const latest = msgList?.last();
  return {
    msgListViewport,
    showsLatest: latest?.msgId === msgListViewport?.last()?.msgId,
    showsOldest: oldestMsgId !== undefined && oldestMsgId === msgListViewport?.first()?.msgId,
    myLatestPlace: isMsgSentByMe(state, getMsg(state, latest?.msgId))
      ? latest?.chatSeqIdClient
      : undefined,
    jumpToMsgId: state.uiMessagePage.jumpToMsg?.msgId,
    backgroundMode: state.uiGlobal.backgroundMode,
  };
}
