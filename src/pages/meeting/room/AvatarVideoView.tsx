/*
 * Draws the tile of one member from two sources: the member's record in the room and the LiveKit
 * participant that belongs to it, if there is one. `useMemberPeer` finds that participant, and
 * `useMedia` reads from it, through `pictureOf`, whether the camera is on and which track it
 * gives. Video or avatar lie at the bottom; the name bar, buttons, menu and speaking frame are
 * added to them. The user's own record, which holds the avatar, is asked for once the room is
 * connected.
 */
import type { Participant } from "livekit-client";
import { useEffect } from "react";
import { isRoomConnected, RoomCameraTurnAction } from "~/actions/calls/room_devices";
import { UserFetchAction } from "~/actions/records";
import { isSending, pictureTrack } from "~/api/rtc/participant_media";
import { AvatarImage } from "~/common/AvatarImage";
import { IconButton } from "~/common/IconButton";
import { iconCameraSwitch } from "~/common/icons";
import { LoadingIcon } from "~/common/LoadingIcon";
import { scaledFontSize } from "~/common/scale";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { TrackVideo } from "~/pages/meeting/common/TrackVideo";
import { useMedia, useMemberPeer } from "~/pages/meeting/common/useMedia";
import { invitationCancel } from "~/pages/meeting/members/host_controls";
import { MemberMenuButton } from "~/pages/meeting/members/MemberMenuButton";
import { isCalled } from "~/store/calls/room_members";
import { mayCancelInvitation } from "~/store/calls/room_roles";
import { getUser } from "~/store/entries/lookup";
import { emit } from "~/store/store";
import styles from "./AvatarVideoView.module.css";
import { ParticipantBar } from "./ParticipantBar";

interface AvatarVideoViewProps {
  readonly member: dto.RtcRoomMember;
  readonly isMe: boolean;
  /**
   * Changes sizes only: the camera switch is 28 instead of 20 before scaling, and the menu button
   * is told as well.
   */
  readonly isLarge?: boolean;
}

/** Someone in the room or being called there: what their camera shows, else their avatar. */
export function AvatarVideoView({ member, isMe, isLarge = false }: AvatarVideoViewProps) {
  const { t } = useTranslation("pages.meeting.widget.content.avatar_video_view");
  const { userId } = member.rtcRoomMemberBase;
  const peer = useMemberPeer(member);
  // The id is listed because the selector uses it: a tile that passes to another user has to look
  // up that one's avatar.
  const avatar = useStoreSelector(
    (state) => getUser(state, userId)?.userBase?.userAvatar,
    [userId],
  );
  const mayCancel = useStoreSelector(
    ({ uiMeetingPage }) => mayCancelInvitation(uiMeetingPage, member),
    [member],
  );
  // The two are used apart: `isCameraOn` decides whether the avatar is shown, `track` whether
  // there is a video to draw.
  const { isCameraOn, track } = useMedia(peer, pictureOf);
  const isThisPhone = peer?.isLocal === true; // I may be there with another one, too
  const isConnected = useStoreSelector(isRoomConnected);
  // Asks for nothing before the room is connected, and asks again when the connection comes back
  // or the tile gets another user.
  useEffect(() => {
    if (isConnected) emit(new UserFetchAction({ userIds: [userId] }));
  }, [userId, isConnected]);

  // Covers both someone who is still being called and someone listed whose participant isn't there
  // yet. It lies within the avatar when that is shown, else directly in the tile.
  const waiting = (isCalled(member) || !peer) && (
    <span className={styles.waiting}>
      <LoadingIcon />
    </span>
  );
  return (
    <div className={styles.tile}>
      {track && <TrackVideo track={track} isMine={isThisPhone} />}
      {isCameraOn ? (
        waiting
      ) : (
        <span className={styles.avatar}>
          <AvatarImage image={avatar} whose="user" size="100%" radius={4} fit="cover" />
          {waiting}
        </span>
      )}
      <ParticipantBar member={member} isMe={isMe} peer={peer} />
      {mayCancel && (
        <button type="button" className={styles.cancel} onClick={() => invitationCancel(member)}>
          {t("cancel_invitation", "取消邀请")}
        </button>
      )}
      {isThisPhone && track && (
        <IconButton
          className={styles.turn}
          icon={iconCameraSwitch}
          size={scaledFontSize(isLarge ? 28 : 20)}
          label={t("camera_switch", "切换摄像头")}
          onTap={() => emit(new RoomCameraTurnAction())}
        />
      )}
      <MemberMenuButton member={member} isOnPicture={track !== undefined} isLarge={isLarge} />
      <SpeakingFrame peer={peer} />
    </div>
  );
}

/** Drawn by itself: it comes and goes with every word. */
function SpeakingFrame({ peer }: { peer?: Participant }) {
  // Without a participant this is undefined, which React draws as nothing, just like false.
  const isSpeaking = useMedia(peer, (peer) => peer?.isSpeaking);
  return isSpeaking && <span className={styles.speaking} />;
}

/**
 * Takes both values from one reading of the participant, so that they belong to the same moment.
 * With no participant it is still called and has to cope with undefined.
 */
function pictureOf(peer: Participant | undefined) {
  return { isCameraOn: isSending(peer, "camera"), track: pictureTrack(peer, "camera") };
}
