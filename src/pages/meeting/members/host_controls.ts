/** What hosts do about the others in the open room. Each tells when it hasn't worked. */
import {
  RtcRoomMemberInviteCancelAction,
  RtcRoomMemberRemoveAction,
  RtcRoomMemberShareInviteAction,
  RtcRoomRolesUpdateAction,
} from "~/actions/calls/room_members";
import type { MediaSource } from "~/api/rtc/participant_media";
import { translator } from "~/base/text";
import { whileLoading } from "~/base/while_loading";
import { performAndTell } from "~/common/perform_and_tell";
import * as dto from "~/dto";
import { meetingMyUserId, type RoomDevice, type RoomRoles } from "~/store/calls/room_roles";
import { userDisplayName } from "~/store/entries/display_name";
import { getUser } from "~/store/entries/lookup";
import { currentState } from "~/store/store";
import { showConfirmDialog } from "~/widgets/lm_dialog/app_dialog";

const t = translator("pages.meeting.sidebar_member_list.menu");

/**
 * Translates the names used for media sources into the share types that the requests carry.
 */
const shareTypes = {
  microphone: dto.RtcRoomShareType.RTC_ROOM_SHARE_MICROPHONE,
  camera: dto.RtcRoomShareType.RTC_ROOM_SHARE_CAMERA,
  screen_share: dto.RtcRoomShareType.RTC_ROOM_SHARE_SCREEN,
} as const;

/** Switches something of theirs off. */
export async function deviceMute(member: dto.RtcRoomMember, source: MediaSource): Promise<void> {
  const { rtcRoomMemberId } = member;
  // The member id limits the request to this one person; without it `MicrophoneBar` addresses
  // everybody.
  const asked = { type: shareTypes[source], isMute: true, rtcRoomMemberId };
  const mute = new RtcRoomMemberShareInviteAction(asked);
  await whileLoading(performAndTell(mute, { failed: muteFailedText(source) }));
}

/**
 * Has a case for each source and no default, so under strict checks a new source without its text
 * is a compile error.
 */
function muteFailedText(source: MediaSource): string {
  switch (source) {
    case "microphone":
      return t("mute_microphone.failed", "麦克风关闭失败");
    case "camera":
      return t("mute_camera.failed", "摄像头关闭失败");
    case "screen_share":
      return t("mute_screen.failed", "屏幕共享关闭失败");
  }
}

/** Asks them to switch a device on, which is for them to decide. */
export async function deviceInvite(member: dto.RtcRoomMember, device: RoomDevice): Promise<void> {
  // Read once before the dialog opens; a name that changes meanwhile doesn't alter the question.
  const name = nameOf(member);
  const isWanted = await showConfirmDialog(
    device === "microphone"
      ? {
          title: t("invite_open_microphone", "邀请打开麦克风"),
          content:
            t("invite_open_microphone.prefix", "是否邀请") +
            name +
            t("invite_open_microphone.suffix", "打开麦克风"),
        }
      : {
          title: t("invite_open_camera", "邀请打开摄像头"),
          content:
            t("invite_open_camera.prefix", "是否邀请") +
            name +
            t("invite_open_camera.suffix", "打开摄像头"),
        },
  );
  // Declining ends it here, without a request or a toast.
  if (!isWanted) return;
  const { rtcRoomMemberId } = member;
  // The same action as for muting, with `isMute` false: it asks and doesn't switch.
  const asked = { type: shareTypes[device], isMute: false, rtcRoomMemberId };
  const done = t("invitation_send.success", "请求已发送");
  const failed = t("invitation_send.failed", "请求发送失败");
  const invite = new RtcRoomMemberShareInviteAction(asked);
  await whileLoading(performAndTell(invite, { done, failed }));
}

/**
 * Removes someone after a confirmation that names them; both outcomes have their own text.
 */
export async function memberRemove(member: dto.RtcRoomMember): Promise<void> {
  const isWanted = await showConfirmDialog({
    title: t("remove_room_member", "移除会议成员"),
    content:
      t("remove_room_member.prefix", "是否将") +
      nameOf(member) +
      t("remove_room_member.suffix", "移出会议？"),
  });
  if (!isWanted) return;
  const { rtcRoomMemberId } = member;
  const done = t("remove.success", "移除成功");
  const failed = t("remove.failed", "移除失败");
  const remove = new RtcRoomMemberRemoveAction({ rtcRoomMemberId });
  await whileLoading(performAndTell(remove, { done, failed }));
}

/**
 * Takes the name from the store as it is at the moment of the call, since these functions run
 * outside of components and can't subscribe.
 */
function nameOf({ rtcRoomMemberBase }: dto.RtcRoomMember): string {
  return userDisplayName(getUser(currentState(), rtcRoomMemberBase.userId));
}

/** Calls someone no longer, which whoever has called them can do as well. */
export async function invitationCancel({ rtcRoomMemberBase }: dto.RtcRoomMember): Promise<void> {
  const { invitationMsgId, userId } = rtcRoomMemberBase;
  // One invitation message can go to several people, so the list names the one who is no longer
  // called.
  const cancel = new RtcRoomMemberInviteCancelAction({ invitationMsgId, userIdList: [userId] });
  await whileLoading(performAndTell(cancel));
}

/** Hands the room over to someone. */
export function hostSet(userId: string): Promise<void> {
  // The new host leaves the co-host list, so nobody holds both roles. With co-hosts [u2, u3],
  // `hostSet("u2")` gives host u2 and co-hosts [u3]. The former host isn't added to the list.
  return rolesChange(
    ({ coHostIdList }) => ({ hostId: userId, coHostIdList: without(coHostIdList, userId) }),
    t("set_host.failed", "主持人设置失败"),
  );
}

export function coHostAdd(userId: string): Promise<void> {
  // Taking the id out first avoids a duplicate: adding u2 to [u2, u3] gives [u3, u2].
  return rolesChange(
    ({ coHostIdList }) => ({ coHostIdList: [...without(coHostIdList, userId), userId] }),
    t("add_cohost.failed", "添加联席主持人失败"),
  );
}

export function coHostRemove(userId: string): Promise<void> {
  // An id that isn't in the list leaves its contents as they were.
  return rolesChange(
    ({ coHostIdList }) => ({ coHostIdList: without(coHostIdList, userId) }),
    t("remove_cohost.failed", "取消联席主持人权限失败"),
  );
}

/** Takes my own room back. Whoever led it goes on beside me. */
export function hostRevoke(): Promise<void> {
  const myId = meetingMyUserId(currentState().uiMeetingPage) ?? "";
  return rolesChange(
    ({ hostId, coHostIdList }) =>
      hostId === myId
        ? {}
        : { hostId: myId, coHostIdList: [...without(coHostIdList, myId), hostId] },
    t("revoke_host.failed", "主持人权限回收失败"),
  );
}

/**
 * `filter` makes a new array, so the list held in the store isn't changed in place.
 */
const without = (ids: readonly string[], id: string) => ids.filter((each) => each !== id);

/**
 * Shared end of the role changes. It hands over a function and not finished roles, so the new
 * lists are worked out from the roles the action passes in; fields left out of the result are
 * those the change doesn't concern.
 */
async function rolesChange(
  rolesUpdate: (roles: RoomRoles) => Partial<RoomRoles>,
  failed: string,
): Promise<void> {
  await whileLoading(performAndTell(new RtcRoomRolesUpdateAction({ rolesUpdate }), { failed }));
}
