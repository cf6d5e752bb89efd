/*
 * Draws one row of the member list from two sources: `memberVm` reads name, avatar, role and
 * rights out of the store, and `useMedia` reads the live state of the peer that `memberVm` has
 * found. The row's tap opens the member menu, and a button of its own cancels an invitation where
 * that is allowed. The component is memoised, so a new render of the list leaves a row alone while
 * its `member` and `isMe` stay the same.
 */
import { memo } from "react";
import { isSending } from "~/api/rtc/participant_media";
import { AvatarImage } from "~/common/AvatarImage";
import {
  iconConnectionQualityPoor,
  iconMicrophoneFill,
  iconMicrophoneFillDisable,
  iconVideoCameraFill,
  iconVideoCameraFillDisable,
} from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import { UserCardTap } from "~/common/UserCardTap";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { memberName } from "~/pages/meeting/common/participant_name";
import type { MeetingParticipant } from "~/pages/meeting/common/participants";
import { useMedia } from "~/pages/meeting/common/useMedia";
import { useMemberText } from "~/pages/meeting/common/useMemberText";
import { peerOf } from "~/store/calls/room_members";
import { mayCancelInvitation, roleOf } from "~/store/calls/room_roles";
import { getUser } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { RoomRoleBadge } from "~/widgets/lm_tag_badges/RoomRoleBadge";
import { UserTagBadgesSelector } from "~/widgets/lm_tag_badges/UserTagBadgesSelector";
import { NameLines } from "~/widgets/NameLines";
import { TapRow } from "~/widgets/TapRow";
import { TextButton } from "~/widgets/TextButton";
import { invitationCancel } from "./host_controls";
import { hasMemberMenu, memberMenuOpen } from "./member_menu";
import styles from "./SidebarMemberItem.module.css";

type SidebarMemberItemProps = Pick<MeetingParticipant, "member" | "isMe">;

/** Someone in the open room, or being called there. A tap offers what one can do about them. */
export const SidebarMemberItem = memo(function SidebarMemberItem({
  member,
  isMe,
}: SidebarMemberItemProps) {
  const { t } = useTranslation("meeting.pages.MeetingPage.MeetingSidebar.SidebarMemberItem");
  const { userId } = member.rtcRoomMemberBase;
  // The fallbacks let the row be drawn when the selector yields nothing: no menu, no cancel
  // button, and an empty name, which makes the avatar show itself as awaited.
  const {
    peer,
    avatar,
    role,
    hasMenu,
    mayCancel,
    name = "",
  } = useStoreSelector((state) => memberVm(state, member), [member]) ?? {};
  // Without a peer `isPoor` is false, because undefined is not `false`. My own peer is left out
  // too, so the mark for a poor connection stands for others alone.
  const { isHeard, isSeen, isPoor } = useMedia(peer, (peer) => ({
    isHeard: isSending(peer, "microphone"),
    isSeen: isSending(peer, "camera"),
    isPoor: peer?.isLocal === false && peer.connectionQuality === "poor",
  }));

  // The line of text may differ from the plain `name`, which still serves the avatar.
  const text = useMemberText(member, { name, isMe, peer, place: "list" });
  // The menu opens where the tap landed, so the pointer's coordinates are passed on; without a
  // menu the row gets no handler. The device icons are left out when there is no peer, instead of
  // being shown as switched off.
  return (
    <TapRow
      onTap={hasMenu ? ({ clientX: x, clientY: y }) => memberMenuOpen({ x, y }, member) : undefined}
      buttons={
        mayCancel && (
          <TextButton
            label={t("cancel_invitation", "取消邀请")}
            onTap={() => invitationCancel(member)}
          />
        )
      }
    >
      <UserCardTap userId={userId}>
        <AvatarImage
          whose="user"
          image={avatar}
          size={scaledFontSize(48)}
          radius={4}
          alt={name}
          isAwaited={!name}
        />
      </UserCardTap>
      <NameLines
        name={text}
        badges={
          <>
            <UserTagBadgesSelector userId={userId} />
            {isPoor && (
              <span className={styles.poor}>
                <LmIcon icon={iconConnectionQualityPoor} size={scaledFontSize(12)} />
              </span>
            )}
          </>
        }
        detail={role && <RoomRoleBadge role={role} place="list" />}
      />
      {peer && (
        <span className={styles.devices}>
          <LmIcon icon={isHeard ? iconMicrophoneFill : iconMicrophoneFillDisable} size={22} />
          <LmIcon icon={isSeen ? iconVideoCameraFill : iconVideoCameraFillDisable} size={22} />
        </span>
      )}
    </TapRow>
  );
});

/**
 * Gathers what the row needs from the store in one go, so that it subscribes once. Menu and
 * cancelling are asked separately, as either can be offered without the other.
 */
function memberVm(state: VamuxContext, member: dto.RtcRoomMember) {
  const { userId } = member.rtcRoomMemberBase;
  const { uiMeetingPage: page } = state;
  // A user who isn't in the store yet has no avatar here, and the row is drawn all the same.
  return {
    peer: peerOf(page, member),
    avatar: getUser(state, userId)?.userBase?.userAvatar,
    name: memberName(state, member),
    role: roleOf(page.meeting?.rtcRoomBase, userId),
    hasMenu: hasMemberMenu(page, member),
    mayCancel: mayCancelInvitation(page, member),
  };
}
