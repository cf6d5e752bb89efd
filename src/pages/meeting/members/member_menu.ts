/*
 * Decides what can be done about a member and runs the one thing that is picked. `memberMenuOpen`
 * reads the room's state once, checks it with `hasMemberMenu`, and builds entries whose values are
 * functions; the popup gives back the picked function, which runs only then. My own entry leads to
 * switches for the devices of this phone, someone else's to what my role and theirs allow. Labels
 * and conditions are those of the moment of opening and aren't worked out again while the menu is
 * shown.
 */
import { RoomDeviceSwitchAction } from "~/actions/calls/room_devices";
import { isSending, type MediaSource } from "~/api/rtc/participant_media";
import { translator } from "~/base/text";
import type * as dto from "~/dto";
import { isCalled, peerOf } from "~/store/calls/room_members";
import {
  isMeetingHost,
  isRoomManager,
  meetingMyUserId,
  type RoomDevice,
  roleOf,
} from "~/store/calls/room_roles";
import type { VamuxContextUiMeetingPage } from "~/store/records";
import { currentState, emit } from "~/store/store";
import { type PopupEntry, popupMenuShow } from "~/widgets/popup_menu/PopupMenu";
import type { Anchor } from "~/widgets/popup_menu/PopupPanel";
import {
  coHostAdd,
  coHostRemove,
  deviceInvite,
  deviceMute,
  hostRevoke,
  hostSet,
  memberRemove,
} from "./host_controls";
import { memberRename } from "./member_rename";

type Page = VamuxContextUiMeetingPage;
type Member = dto.RtcRoomMember;
/** What it gives is then done. */
type Entry = PopupEntry<() => unknown>;

const t = translator("pages.meeting.sidebar_member_list.menu");

/** Whether there is anything that I can do about someone. Before their phone is there, there isn't. */
export function hasMemberMenu(page: Page, member: Member): boolean {
  if (isCalled(member) || !peerOf(page, member)) return false;
  // The last ground lets in the room's maker who is no manager, but only for the member who is
  // host now.
  return isRoomManager(page) || isMine(page, member) || isHostRevocable(page, member);
}

/** Offers what I can do about someone in the open room, as it is now. */
export async function memberMenuOpen(anchor: Anchor, member: Member): Promise<void> {
  const { uiMeetingPage: page } = currentState();
  if (!hasMemberMenu(page, member)) return;
  const entries = isMine(page, member) ? myEntries(page, member) : hostEntries(page, member);
  const run = await popupMenuShow(anchor, entries);
  // When nothing was picked there is no function, and nothing happens.
  await run?.();
}

const isMine = (page: Page, { rtcRoomMemberBase }: Member) =>
  rtcRoomMemberBase.userId === meetingMyUserId(page);

/** Whoever made the room can take its lead back. */
function isHostRevocable(page: Page, { rtcRoomMemberBase }: Member): boolean {
  const { rtcRoomBase } = page.meeting ?? {};
  const isHost = roleOf(rtcRoomBase, rtcRoomMemberBase.userId) === "host";
  return isHost && rtcRoomBase?.rtcRoomCreateUserId === meetingMyUserId(page);
}

/** For the phone at hand, also where another one of mine is in the room. */
function myEntries({ livekitRoomState }: Page, member: Member): readonly Entry[] {
  const isOn = (device: RoomDevice) => isSending(livekitRoomState?.room?.localParticipant, device);
  // Fixes the direction when the entry is built. If the microphone is on, the entry says to mute
  // and `on` is false; should it go off before the tap, the tap still sends false and doesn't open
  // it again.
  const turn = (device: RoomDevice) => {
    const on = !isOn(device); // as the entry says, whatever happens while it is read
    return () => emit(new RoomDeviceSwitchAction({ device, on }));
  };
  return [
    {
      label: isOn("microphone")
        ? t("mute_microphone", "关闭麦克风")
        : t("open_microphone", "打开麦克风"),
      value: turn("microphone"),
    },
    {
      label: isOn("camera") ? t("mute_camera", "关闭摄像头") : t("open_camera", "打开摄像头"),
      value: turn("camera"),
    },
    { label: t("rename", "改名"), value: () => memberRename(member) },
  ];
}

/**
 * Builds every entry with its condition beside it and then drops those that don't hold, so the
 * order here is the order shown. A manager who isn't host, looking at an ordinary member whose
 * microphone is on and whose camera and screen sharing are off, gets four: mute the microphone,
 * invite to open the camera, rename, remove.
 */
function hostEntries(page: Page, member: Member): readonly Entry[] {
  const { userId } = member.rtcRoomMemberBase;
  const role = roleOf(page.meeting?.rtcRoomBase, userId);
  const isManager = isRoomManager(page);
  const isHost = isMeetingHost(page);
  const isCoHost = role === "coHost";
  // Each of microphone and camera is either on or off, so a manager gets exactly one entry for
  // each; a shared screen adds one only while it is shared.
  const isOn = (source: MediaSource) => isSending(peerOf(page, member), source);
  const entries: readonly (Entry & { readonly isOffered: boolean })[] = [
    {
      isOffered: isManager && !isOn("microphone"),
      label: t("invite_open_microphone", "邀请打开麦克风"),
      value: () => deviceInvite(member, "microphone"),
    },
    {
      isOffered: isManager && isOn("microphone"),
      label: t("mute_microphone", "关闭麦克风"),
      value: () => deviceMute(member, "microphone"),
    },
    {
      isOffered: isManager && !isOn("camera"),
      label: t("invite_open_camera", "邀请打开摄像头"),
      value: () => deviceInvite(member, "camera"),
    },
    {
      isOffered: isManager && isOn("camera"),
      label: t("mute_camera", "关闭摄像头"),
      value: () => deviceMute(member, "camera"),
    },
    {
      isOffered: isManager && isOn("screen_share"),
      label: t("mute_screen", "关闭屏幕共享"),
      value: () => deviceMute(member, "screen_share"),
    },
    {
      isOffered: isHost,
      label: t("set_host", "设置为主持人"),
      // Offered for a co-host too, unlike the next entry, which would give them what they have.
      value: () => hostSet(userId),
    },
    {
      isOffered: isHost && !isCoHost,
      label: t("set_cohost", "设置为联席主持人"),
      value: () => coHostAdd(userId),
    },
    {
      isOffered: isHost && isCoHost,
      label: t("revoke_cohost", "取消联席主持人权限"),
      value: () => coHostRemove(userId),
    },
    {
      isOffered: isHostRevocable(page, member),
      label: t("revoke_host", "收回主持人权限"),
      value: () => hostRevoke(),
    },
    {
      isOffered: isManager,
      label: t("rename", "改名"),
      value: () => memberRename(member),
    },
    {
      isOffered: isHost || (isManager && role !== "host"),
      label: t("remove", "移出当前会议"),
      // A manager who isn't host can remove others, but not the host.
      value: () => memberRemove(member),
    },
  ];
  // The room's maker who is neither manager nor host is left with a single entry about the host:
  // taking the lead back.
  return entries.filter(({ isOffered }) => isOffered);
}
