import { useLayoutEffect, useMemo, useRef } from "react";
import type { PagedLoader } from "~/common/paged_loading";
import type * as dto from "~/dto";
import type { MeetingMsg } from "~/store/records";
import { AwaitedView } from "~/widgets/AwaitedView";
import { laterTime } from "~/widgets/msg_list/later_time";
import { MsgListTimeLine } from "~/widgets/msg_list/MsgListTimeLine";
import { MsgScroller, msgListShape } from "~/widgets/msg_list/MsgScroller";
import { useArrivalMotion } from "~/widgets/msg_list/useArrivalMotion";
import { useRowScroll } from "~/widgets/row_list/useRowScroll";
import { MeetingMsgItem } from "./MeetingMsgItem";

export interface MeetingMsgEntry {
  /** Tells a message from the others. It stays when the server has the message. */
  readonly key: string;
  readonly msg: MeetingMsg;
}

interface MeetingMsgListProps {
  /** From the oldest to the newest; absent until they are here. */
  readonly entries: readonly MeetingMsgEntry[] | undefined;
  /** Brings older ones. */
  readonly older: Pick<PagedLoader<unknown>, "isLoading" | "failure" | "loadMore">;
  readonly rtcRoomBase: dto.RtcRoomBase;
  /** For the chat of an open room. */
  readonly onResend?: (msgKey: string) => void;
}

/** The chat of a room, whether that is open or past. */
export function MeetingMsgList({ entries, ...props }: MeetingMsgListProps) {
  if (!entries) return <AwaitedView failure={props.older.failure} />;
  return <MsgList entries={entries} {...props} />;
}

interface MsgListProps extends MeetingMsgListProps {
  readonly entries: readonly MeetingMsgEntry[];
}

function MsgList({ entries, older, rtcRoomBase, onResend }: MsgListProps) {
  const keys = useMemo(() => entries.map(({ key }) => key), [entries]);
  const { list, range } = useRowScroll({ ...msgListShape, keys });
  const newest = keys.at(-1);
  const shownNewest = useRef(newest);
  useLayoutEffect(() => {
    if (newest === shownNewest.current) return;
    shownNewest.current = newest;
    list.toBeginning(); // whoever reads above is to see it, too
  }, [newest, list]);
  const rows = useArrivalMotion(list, newest);

  return (
    <MsgScroller
      list={list}
      rows={rows}
      firstTime={entries[0]?.msg.rtcRoomMsgCreatedAt}
      isLoadingOlder={older.isLoading}
      failure={older.failure}
      onReachTop={older.loadMore}
    >
      {entries.slice(range.first, range.last + 1).map(({ key, msg }, position) => {
        const index = range.first + position;
        const next = entries[index + 1]?.msg;
        const nextTime = next && laterTime(msg.rtcRoomMsgCreatedAt, next.rtcRoomMsgCreatedAt);
        return (
          <li key={key} ref={list.rowWatch} data-index={index}>
            <MeetingMsgItem msgKey={key} msg={msg} rtcRoomBase={rtcRoomBase} onResend={onResend} />
            {nextTime && <MsgListTimeLine time={nextTime} />}
          </li>
        );
      })}
    </MsgScroller>
  );
}
