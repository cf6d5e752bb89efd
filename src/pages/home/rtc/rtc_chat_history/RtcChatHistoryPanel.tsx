/*
 * Previews a room's chat with its latest messages, two at most, as a single button that opens the
 * full chat page. It takes the same props as that page and passes them on unchanged, so both show
 * the same room.
 */
import { RoomMsgsLoadAction } from "~/actions/calls/room_chat";
import { nav } from "~/base/nav";
import { iconRightArrow } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import { useLoaded } from "~/common/useLoaded";
import { useTranslation } from "~/common/useTranslation";
import { meetingMsgFromRtcRoomMsg } from "~/store/calls/room_chat";
import { MeetingMsgLine } from "~/widgets/meeting_msgs/MeetingMsgLine";
import type { RtcChatHistoryProps } from "./RtcChatHistoryPage";
import styles from "./RtcChatHistoryPanel.module.css";

/** The last words in the chat of a past call or meeting, which lead to all of it. Nothing where nothing was said. */
export function RtcChatHistoryPanel({ rtcRoomId, rtcRoomBase }: RtcChatHistoryProps) {
  const { t } = useTranslation("pages.home.rtc.widgets.rtc_chat_history_panel");
  // Loaded again only when the room changes; messages beyond these two are left to the full page.
  const { value: latest } = useLoaded(
    { load: () => new RoomMsgsLoadAction({ rtcRoomId, before: 0n, limit: 2n }) },
    [rtcRoomId],
  );
  // Turned round into the same order as on the full page, on a copy.
  const msgs = latest?.items.toReversed() ?? [];
  // Also covers the time before the answer, so the panel appears only once there is something to
  // show.
  if (msgs.length === 0) return null;
  return (
    <button
      type="button"
      className={styles.panel}
      onClick={() => nav.push("/home/rtc/history_detail/chat_detail", { rtcRoomId, rtcRoomBase })}
    >
      <span className={styles.head}>
        <span className={styles.title}>{t("common.chat", "聊天")}</span>
        <span className={styles.all}>
          {t("view_all", "查看全部")}
          <LmIcon icon={iconRightArrow} size={scaledFontSize(26)} />
        </span>
      </span>
      {msgs.map((msg) => (
        <MeetingMsgLine key={String(msg.rtcRoomSeqId)} msg={meetingMsgFromRtcRoomMsg(msg)} />
      ))}
    </button>
  );
}
