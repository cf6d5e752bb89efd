import type { RenderOptions } from "~/common/msg_render/render_options";
import type { UiMsg } from "~/store/records";
import {
  groupCreateNotice,
  groupJoinRevokeNotice,
  groupManagerNotice,
  groupMemberBanNotice,
  groupMemberJoinNotice,
  groupMemberQuitNotice,
  groupTransferNotice,
} from "./group_members_notice";
import { groupSettingsNotice, unrecognized } from "./group_settings_notice";

type Reader = Pick<RenderOptions, "profileId" | "isSentByMyself">;

/** What a system notice says to its reader, as markup. Fails for notices that are new to us. */
export function noticeText(
  { msgContent }: UiMsg,
  { profileId, isSentByMyself }: Reader,
  twelveHour = false,
): string {
  const body = msgContent?.body;
  switch (body?.case) {
    case "chatUpdateNotify":
      return groupSettingsNotice(body.value, twelveHour);
    case "groupCreateNotify":
      return groupCreateNotice(body.value);
    case "groupMemberJoin":
      return groupMemberJoinNotice(body.value, profileId, twelveHour);
    case "groupMemberJoinRevokeNotify":
      return groupJoinRevokeNotice(body.value, isSentByMyself);
    case "groupMemberQuit":
      return groupMemberQuitNotice(body.value);
    case "groupManagerUpdateNotify":
      return groupManagerNotice(body.value);
    case "groupTransferNotify":
      return groupTransferNotice(body.value);
    case "groupMemberBanNotify":
      return groupMemberBanNotice(body.value, twelveHour);
    default:
      return unrecognized();
  }
}
