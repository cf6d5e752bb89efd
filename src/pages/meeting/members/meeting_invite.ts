/*
 * Opens a chat picker over the contacts and turns what is confirmed there into calls to users and
 * room cards to groups. `meetingInvite` hands each confirmed choice to `invite`, which runs both
 * kinds at once and gives back the items that failed, so an empty list means that nothing is left
 * to try. One `MsgFanOut` serves every try made from the same picker, while the users expected in
 * the room are read from the store afresh at each try.
 */
import { RtcRoomMemberInviteAction } from "~/actions/calls/room_members";
import { rtcRoomCardMsg } from "~/actions/messages/card_msgs";
import { MsgFanOut } from "~/actions/messages/msg_fan_out";
import { translator } from "~/base/text";
import { showErrorToast, showSuccessToast } from "~/base/toast";
import { openRoomWatch } from "~/store/calls/open_room";
import { expectedUserIds } from "~/store/calls/room_members";
import { currentState, type Outcome, perform } from "~/store/store";
import { type ChatSelectorItem, idsOfType } from "~/widgets/item_cell/item";
import { chatSelect } from "~/widgets/lm_chat_selector/chat_select";

const t = translator("meeting.pages.MeetingPage.MeetingSidebar.SidebarMemberList");

/** Lets the member call others into the open room, and send its card to groups. */
export function meetingInvite(): void {
  const { rtcRoomId, meeting } = currentState().uiMeetingPage;
  if (!rtcRoomId || !meeting) return;
  // Taken before the picker opens, so that a choice confirmed after this room has closed calls
  // nobody.
  const hasClosed = openRoomWatch();
  const cards = new MsgFanOut([rtcRoomCardMsg(rtcRoomId, meeting.rtcRoomBase)]);
  void chatSelect({
    from: "contacts",
    types: ["GROUP", "USER"],
    title: t("invite_title", "邀请成员"),
    multiple: true,
    fixed: expectedUserIds(currentState().uiMeetingPage).map((id) => ({ type: "USER", id })),
    checkCollaboration: true,
    noPermissionText: t("no_invite_permission", "对方设置了权限，您不能邀请对方入会"),
    checkRtc: true,
    onConfirm: async (chosen) => {
      if (!hasClosed()) return invite(chosen, cards);
      showErrorToast(t("invite.fail", "邀请失败"));
      // Leaves nobody over for another try, as the room they were to join is gone.
      return [];
    },
  });
}

/** Gives those who haven't been reached. */
async function invite(
  chosen: readonly ChatSelectorItem[],
  cards: MsgFanOut,
): Promise<readonly ChatSelectorItem[]> {
  const groups = idsOfType(chosen, "GROUP").map((target) => ({ target, targetIsUser: false }));
  const [called, sent] = await Promise.all([
    usersCall(idsOfType(chosen, "USER")),
    cards.send(groups),
  ]);
  // The calls come first, so their reason is the one told when a group has failed as well.
  const failure = [called, ...sent].find(({ ok }) => !ok);
  if (!failure) {
    showSuccessToast(t("invite.success", "邀请成功"));
    return [];
  }
  showErrorToast(failure.reason ?? t("invite.fail", "邀请失败"));
  // Outcomes belong to groups by their place: with groups A and B and the outcomes ok and failed,
  // only B stays. A missing outcome counts as unsent.
  const unsentIds = groups.filter((_, place) => !sent[place]?.ok).map(({ target }) => target);
  // Users are called in one request, so they stay or go together.
  return chosen.filter(({ type, id }) => (type === "USER" ? !called.ok : unsentIds.includes(id)));
}

/** Some may have come meanwhile, or been called: by others, or by a try whose answer got lost. */
async function usersCall(userIds: readonly string[]): Promise<Outcome<unknown>> {
  const expected = expectedUserIds(currentState().uiMeetingPage);
  const userIdList = userIds.filter((id) => !expected.includes(id));
  // With everyone expected already there is no one to call, which counts as success and sends no
  // request.
  if (userIdList.length === 0) return { ok: true, value: undefined };
  return perform(new RtcRoomMemberInviteAction({ userIdList }));
}
