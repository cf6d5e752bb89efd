/*
 * Joins a member from the store with their media participant and shows the screen track that this
 * one sends. Without a track the box stays empty, though the label can still stand in it. The
 * label borrows its look from the stylesheet of `ParticipantBar`, so a change there shows here
 * too.
 */
import { isSending, pictureTrack } from "~/api/rtc/participant_media";
import { iconMicrophoneFill, iconMicrophoneFillDisable } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { participantName } from "~/pages/meeting/common/participant_name";
import { TrackVideo } from "~/pages/meeting/common/TrackVideo";
import { useMedia, useMemberPeer } from "~/pages/meeting/common/useMedia";
import bar from "./ParticipantBar.module.css";
import styles from "./ScreenShareView.module.css";

interface ScreenShareViewProps {
  /**
   * The one who shares, not the one who watches.
   */
  readonly member: dto.RtcRoomMember;
  /** Says whose screen it is. */
  readonly showLabel: boolean;
}

/** The whole of a screen that someone shares. */
export function ScreenShareView({ member, showLabel }: ScreenShareViewProps) {
  const { t } = useTranslation("pages.meeting.widget.content.screen_share_view");
  const { userId } = member.rtcRoomMemberBase;
  // The selector closes over `userId`, so it is listed as a dependency. An unknown name becomes
  // "", so the label's text always gets a string.
  const name = useStoreSelector((state) => participantName(state, userId), [userId]) ?? "";
  const peer = useMemberPeer(member);
  const track = useMedia(peer, (peer) => pictureTrack(peer, "screen_share"));
  // This is the microphone of whoever shares, not the sound of the screen itself.
  const isHeard = useMedia(peer, (peer) => isSending(peer, "microphone"));
  return (
    <div className={styles.screen}>
      {track && <TrackVideo track={track} isWhole />}
      {showLabel && (
        <div className={bar.bar}>
          <LmIcon
            icon={isHeard ? iconMicrophoneFill : iconMicrophoneFillDisable}
            size={scaledFontSize(12)}
          />
          <span className={bar.name}>
            {t("sharing", "{{name}}正在共享屏幕", { variables: { name } })}
          </span>
        </div>
      )}
    </div>
  );
}
