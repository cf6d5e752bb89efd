/*
 * Shows one member as a button, from two sources: the store gives role and name, the media
 * connection gives microphone and connection quality. Either may lack something, and then the sign
 * for it is left out while the button stays.
 */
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
import type * as dto from "~/dto";
import { memberName } from "~/pages/meeting/common/participant_name";
import { useMedia } from "~/pages/meeting/common/useMedia";
import { useMemberText } from "~/pages/meeting/common/useMemberText";
import { roleOf } from "~/store/calls/room_roles";
import type { VamuxContext } from "~/store/records";
import styles from "./ParticipantBar.module.css";

interface ParticipantBarProps {
  readonly member: dto.RtcRoomMember;
  readonly isMe: boolean;
  /**
   * Absent when there is no media participant for the member. Then no microphone is drawn at all,
   * rather than one that is switched off.
   */
  readonly peer?: Participant;
}

/**
 * Worked out once when the module loads, not in each render.
 */
const SIZE = scaledFontSize(12);

/** Who it is, with their role, microphone and connection. A tap opens their card. */
export function ParticipantBar({ member, isMe, peer }: ParticipantBarProps) {
  const { userId } = member.rtcRoomMemberBase;
  const { role, name = "" } = useStoreSelector((state) => personOf(state, member), [member]) ?? {};
  const isHeard = useMedia(peer, (peer) => isSending(peer, "microphone"));
  const quality = useMedia(peer, (peer) => peer?.connectionQuality);

  const text = useMemberText(member, { name, isMe, peer, place: "tile" });
  // My own tile gets no sign. For others just the qualities in `poorSigns` give one: "poor" finds
  // an icon, while "good" finds nothing, nor does an unknown quality, which is looked up as "".
  const poorSign = isMe ? undefined : poorSigns[quality ?? ""];
  // The role is also the name of the class that styles its icon, so a role needs a class of the
  // same name in the stylesheet.
  return (
    <button type="button" className={styles.bar} onClick={() => openUserCard(userId)}>
      {role && (
        <span className={styles[role]}>
          <LmIcon icon={iconUserFill} size={SIZE} />
        </span>
      )}
      {peer && (
        <LmIcon icon={isHeard ? iconMicrophoneFill : iconMicrophoneFillDisable} size={SIZE} />
      )}
      <span className={styles.name}>{text}</span>
      {poorSign && <LmIcon icon={poorSign} size={SIZE} />}
    </button>
  );
}

const poorSigns: Partial<Record<string, string>> = {
  poor: iconConnectionQualityPoor,
  lost: iconConnectionQualityLost,
};

/**
 * Role and name are read together, so one subscription serves both. The meeting may be missing
 * here, and `roleOf` is handed `undefined` then.
 */
function personOf(state: VamuxContext, member: dto.RtcRoomMember) {
  const { meeting } = state.uiMeetingPage;
  return {
    role: roleOf(meeting?.rtcRoomBase, member.rtcRoomMemberBase.userId),
    name: memberName(state, member),
  };
}
