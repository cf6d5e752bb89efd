/*
 * Draws one line for a call that is over: a phrase picked by the end reason and by who called,
 * then a video or phone icon. Reasons other than cancelling, refusing and timing out show how long
 * the call lasted.
 */
import { formatDuration } from "~/base/time_format";
import { iconToken } from "~/base/token";
import { iconMsgPhone, iconMsgVideoCamera } from "~/common/icons";
import { MarkupText } from "~/common/markup/MarkupText";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { isVideoCall } from "~/store/calls/room_kind";

interface EndedCallTextProps {
  readonly room: dto.RtcRoomBase;
  /** I was the one who called. */
  readonly isMine: boolean;
}

/** How a call between two ended, as the reader has seen it. */
export function EndedCallText({ room, isMine }: EndedCallTextProps) {
  const { t } = useTranslation("common.msg_render.rtc_room_card");
  const text = () => {
    const { CANCEL, REJECT, TIMEOUT } = dto.RtcRoomEndReason;
    switch (room.rtcRoomEndReason) {
      case CANCEL:
        return isMine ? t("cancel.my", "已取消") : t("cancel.other", "对方已取消");
      case REJECT:
        // The keys tell who acted, not who reads: after a refusal the caller gets "reject.other"
        // and the one called gets "reject.my". Cancelling is the caller's act, so there isMine
        // picks "my".
        return isMine ? t("reject.other", "对方已拒绝") : t("reject.my", "已拒绝");
      case TIMEOUT:
        return isMine ? t("timeout.other", "对方超时未接通") : t("timeout.my", "超时未接通");
      default: {
        const duration = formatDuration(room.rtcRoomCreatedAt, room.rtcRoomEndedAt);
        return t("end", "通话已结束 {{duration}}", { variables: { duration } });
      }
    }
  };
  const icon = isVideoCall(room) ? iconMsgVideoCamera : iconMsgPhone;
  // The name in the token must match the key in `icons`.
  return <MarkupText markup={`${text()} ${iconToken("icon", 16)}`} icons={{ icon }} />;
}
