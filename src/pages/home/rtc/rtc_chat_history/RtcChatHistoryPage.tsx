/*
 * Shows the whole chat of one past room, loading older messages page by page. The loader's items
 * are turned round and converted for the list, while the loader itself is passed along for
 * fetching more.
 */
import { useMemo } from "react";
import { RoomMsgsLoadAction } from "~/actions/calls/room_chat";
import { usePagedLoader } from "~/common/usePagedLoader";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { meetingMsgFromRtcRoomMsg } from "~/store/calls/room_chat";
import { MeetingMsgList } from "~/widgets/meeting_msgs/MeetingMsgList";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";

export interface RtcChatHistoryProps {
  readonly rtcRoomId: string;
  readonly rtcRoomBase: dto.RtcRoomBase;
}

/** All that was said in the chat of a past call or meeting. */
export function RtcChatHistoryPage({ rtcRoomId, rtcRoomBase }: RtcChatHistoryProps) {
  const { t } = useTranslation("pages.home.rtc.rtc_chat_history_detail");
  const msgs = usePagedLoader(
    { load: (before) => new RoomMsgsLoadAction({ rtcRoomId, before }), keyOf },
    [rtcRoomId],
  );
  // toReversed makes a copy, so the loader's own order stays intact for its next page. Before the
  // first page the entries are undefined rather than empty.
  const entries = useMemo(
    () =>
      msgs.items
        ?.map((msg) => ({ key: keyOf(msg), msg: meetingMsgFromRtcRoomMsg(msg) }))
        .toReversed(),
    [msgs.items],
  );
  return (
    <PageNavBar title={t("chat_history", "聊天记录")}>
      <MeetingMsgList entries={entries} older={msgs} rtcRoomBase={rtcRoomBase} />
    </PageNavBar>
  );
}

/**
 * Used for both the loader and the list, so a message has the same key in each.
 */
const keyOf = ({ rtcRoomSeqId }: dto.RtcRoomMsg) => String(rtcRoomSeqId);
