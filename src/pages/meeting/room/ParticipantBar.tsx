import type { Participant } from "livekit-client";
import { isSending } from "~/api/rtc/participant_media";
import {
  iconConnectionQualityLost,
  iconConnectionQualityPoor,
  iconMicrophoneFill,
  iconMicrophoneFillDisable,
  iconUserFill,
} from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import { openUserCard } from "~/common/UserCardTap";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { memberName } from "~/pages/meeting/common/participant_name";
import { useMedia } from "~/pages/meeting/common/useMedia";
import type { VamuxContext } from "~/store/records";
import styles from "./ParticipantBar.module.css";

interface ParticipantBarProps {
  readonly member: dto.RtcRoomMember;
  readonly isMe: boolean;
  readonly peer?: Participant;
}

const SIZE = scaledFontSize(12);

/** Who it is, with their role, microphone and connection. A tap opens their card. */
export function ParticipantBar({ member, isMe, peer }: ParticipantBarProps) {
  const { t } = useTranslation("pages.meeting.widget.content.avatar_video_view");
  const { userId, rtcRoomMemberStatus } = member.rtcRoomMemberBase;
  const {
    isHost,
    isCoHost,
    name: plainName = "",
  } = useStoreSelector((state) => personOf(state, member), [member]) ?? {};
  const isHeard = useMedia(peer, (peer) => isSending(peer, "microphone"));
  const quality = useMedia(peer, (peer) => peer?.connectionQuality);

  const isCalling = rtcRoomMemberStatus === dto.RtcRoomMemberStatus.RTC_ROOM_MEMBER_STATUS_CALLING;
  const name = isMe
    ? t("name.is_me", "{{name}} (我)", { variables: { name: plainName } })
    : plainName;
  const text = isCalling
    ? t("is_calling", "{{name}} (呼叫中...)", { variables: { name } })
    : peer
      ? name
      : t("is_connecting", "{{name}} (连接中...)", { variables: { name } });
  const poorSign = isMe ? undefined : poorSigns[quality ?? ""];
  return (
    <button type="button" className={styles.bar} onClick={() => openUserCard(userId)}>
      {isHost && <RoleBadge className={styles.host} />}
      {isCoHost && <RoleBadge className={styles.coHost} />}
      {peer && (
        <LmIcon icon={isHeard ? iconMicrophoneFill : iconMicrophoneFillDisable} size={SIZE} />
      )}
      <span className={styles.name}>{text}</span>
      {poorSign && <LmIcon icon={poorSign} size={SIZE} />}
    </button>
  );
}

function RoleBadge({ className }: { className?: string }) {
  return (
    <span className={className}>
      <LmIcon icon={iconUserFill} size={SIZE} />
    </span>
  );
}

const poorSigns: Partial<Record<string, string>> = {
  poor: iconConnectionQualityPoor,
  lost: iconConnectionQualityLost,
};

function personOf(state: VamuxContext, member: dto.RtcRoomMember) {
  const { userId } = member.rtcRoomMemberBase;
  const { rtcRoomBase } = state.uiMeetingPage.meeting ?? {};
  return {
    isHost: rtcRoomBase?.hostId === userId,
    isCoHost: rtcRoomBase?.coHostIdList.includes(userId),
    name: memberName(state, member),
  };
}
