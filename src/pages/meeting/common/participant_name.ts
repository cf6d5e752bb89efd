import { plainName } from "~/base/plain_name";
import type * as dto from "~/dto";
import { shownUserName } from "~/store/entries/display_name";
import { getUser } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";

/** With my remark, if I have made one, and the name by which the others know them. */
export function participantName(state: VamuxContext, userId: string): string {
  const user = getUser(state, userId);
  const remark = plainName(user?.friendBase?.friendRemark ?? "");
  const name = shownUserName(user?.with({ friendBase: undefined }));
  return remark ? `${remark} (${name})` : name;
}

/** The same, unless they have a name of their own in this room. */
export function memberName(state: VamuxContext, { rtcRoomMemberBase }: dto.RtcRoomMember): string {
  const customName = plainName(rtcRoomMemberBase.rtcRoomCustomName);
  const { allowRename } = state.uiMeetingPage.meeting?.rtcRoomInfo ?? {};
  return (allowRename && customName) || participantName(state, rtcRoomMemberBase.userId);
}
