import { useVirtualizer } from "@tanstack/react-virtual";
import { type RefObject, useCallback, useEffect, useLayoutEffect, useMemo, useRef } from "react";
import { JumpToMsgClearAction, MsgListAtBottomSetAction } from "../../../actions/message_page";
import { LoadingIcon } from "../../../common/LoadingIcon";
import { useStoreSelector } from "../../../common/useStoreSelector";
import { getChat, getMsg } from "../../../store/lookup";
import { isMsgSentByMe } from "../../../store/msg_predicates";
import type { VamuxContext } from "../../../store/records";
import { emit } from "../../../store/store";
import { LoadMoreListView } from "../../../widgets/LoadMoreListView";
import styles from "./ChatContent.module.css";
import { ChatContentMessageItem } from "./ChatContentMessageItem";
import { MsgListTimeLine } from "./MsgListTimeLine";
import { type MsgListEntry, msgListEntriesBuild } from "./msg_list_entries";
import { UnreadJumpButtons } from "./UnreadJumpButtons";
import { useMsgPaging } from "./useMsgPaging";
import { useVisibleMsgs } from "./useVisibleMsgs";

/** The messages of the open chat, as far as they are loaded. */
export function ChatContent({ chatId }: { chatId: string }) {
  const view = useStoreSelector((state) => chatContentVm(state, chatId), [chatId]);
  const { msgListViewport, backgroundMode = false } = view ?? {};
  const entries = useMemo(() => msgListEntriesBuild(msgListViewport), [msgListViewport]);
  const scroller = useRef<HTMLDivElement>(null);
  const list = useMsgVirtualizer(scroller, entries, !backgroundMode);
  const paging = useMsgPaging(chatId);
  const lookAround = useVisibleMsgs({ chatId, entries, list, isPaused: backgroundMode });

  useEffect(lookAround);

  // To a message that was asked for.
  const { jumpToMsgId } = view ?? {};
  useLayoutEffect(() => {
    const index = entries.findIndex(({ msgId }) => msgId === jumpToMsgId);
    if (!jumpToMsgId || index < 0) return;
    list.scrollToIndex(index, { align: "start" });
    const timer = setTimeout(() => emit(new JumpToMsgClearAction()), 1500);
    return () => clearTimeout(timer);
  }, [jumpToMsgId, entries, list]);

  // My own new message shows wherever I was reading.
  const { myLatestPlace } = view ?? {};
  const showsLatest = view?.showsLatest ?? false;
  const lastPlace = useRef(myLatestPlace);
  useLayoutEffect(() => {
    if (!myLatestPlace || myLatestPlace === lastPlace.current) return;
    lastPlace.current = myLatestPlace;
    if (showsLatest) list.scrollToEnd();
    else paging.loadLatest(() => list.scrollToEnd());
  }, [myLatestPlace, showsLatest, list, paging]);

  const firstTime = msgListViewport?.first()?.msgCreatedAt;
  return (
    <div className={styles.content}>
      <LoadMoreListView
        onReachTop={() => {
          if (!view?.showsOldest) paging.loadOlder();
        }}
        onReachBottom={() => {
          emit(new MsgListAtBottomSetAction({ atBottom: true }));
          if (!showsLatest) paging.loadNewer();
        }}
        onScrollMiddle={() => emit(new MsgListAtBottomSetAction({ atBottom: false }))}
        onScroll={lookAround}
      >
        <div ref={scroller} className={styles.scroller}>
          <ol ref={list.containerRef} className={styles.rows}>
            <li className={styles.head}>
              {paging.isLoadingOlder && <LoadingIcon />}
              {firstTime && <MsgListTimeLine time={firstTime} />}
            </li>
            {list.getVirtualItems().map(({ index }) => {
              const { msgId, nextTime } = entries[index] as MsgListEntry;
              return (
                <li key={msgId} ref={list.measureElement} data-index={index} className={styles.row}>
                  <ChatContentMessageItem msgId={msgId} />
                  {nextTime && <MsgListTimeLine time={nextTime} />}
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

function useMsgVirtualizer(
  scroller: RefObject<HTMLDivElement | null>,
  entries: readonly MsgListEntry[],
  isFollowing: boolean,
) {
  return useVirtualizer({
    count: entries.length,
    getItemKey: useCallback((index: number) => entries[index]?.msgId ?? "", [entries]),
    getScrollElement: () => scroller.current,
    estimateSize,
    overscan: 6,
    paddingStart: 60,
    paddingEnd: 8,
    scrollPaddingStart: 50,
    initialOffset: (instance) => instance.getTotalSize(),
    anchorTo: "end",
    followOnAppend: isFollowing,
    scrollEndThreshold: 100,
    directDomUpdates: true,
    directDomUpdatesMode: "position",
  });
}

const estimateSize = () => 72;

function chatContentVm(state: VamuxContext, chatId: string) {
  const { msgList, msgListViewport, oldestMsgId } = getChat(state, chatId) ?? {};
  const latest = msgList?.last();
  return {
    msgListViewport,
    showsLatest: latest?.msgId === msgListViewport?.last()?.msgId,
    showsOldest: oldestMsgId !== undefined && oldestMsgId === msgListViewport?.first()?.msgId,
    /** Where the chat's newest message stands, if it is mine; it gets another id when it is sent. */
    myLatestPlace: isMsgSentByMe(state, getMsg(state, latest?.msgId))
      ? latest?.chatSeqIdClient
      : undefined,
    jumpToMsgId: state.uiMessagePage.jumpToMsg?.msgId,
    backgroundMode: state.uiGlobal.backgroundMode,
  };
}
