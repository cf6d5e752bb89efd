/*
 * Turns a system notice into markup for one reader. A table holds a writer for each kind of
 * notice; noticeText looks up the kind of the message's body there and hands the writer the notice
 * together with the reader's details. A kind without a writer ends in unrecognized().
 */
import type { RenderOptions } from "~/common/msg_render/render_options";
import type * as dto from "~/dto";
import type { NoticeKind } from "~/store/messages/msg_kinds";
import type { UiMsg } from "~/store/records";
import { groupJoinRevokeNotice, groupMemberJoinNotice } from "./group_join_notice";
import {
  groupCreateNotice,
  groupManagerNotice,
  groupMemberQuitNotice,
  groupTransferNotice,
} from "./group_members_notice";
import { groupSettingsNotice, unrecognized } from "./group_settings_notice";
import { groupMemberBanNotice } from "./member_ban_notice";

interface Reader extends Pick<RenderOptions, "profileId" | "isSentByMyself"> {
  readonly twelveHour: boolean;
}

type NoticeText<Notice> = (notice: Notice, reader: Reader) => string;
/**
 * Asks for an entry per kind, so a new NoticeKind doesn't compile until the table has a writer for
 * it.
 */
type NoticeTexts = { readonly [Kind in NoticeKind]: NoticeText<dto.MsgContents[Kind]> };

const noticeTexts: NoticeTexts = {
  chatUpdateNotify: (notice, { twelveHour }) => groupSettingsNotice(notice, twelveHour),
  groupCreateNotify: groupCreateNotice,
  groupMemberJoin: (notice, { profileId, twelveHour }) =>
    groupMemberJoinNotice(notice, profileId, twelveHour),
  groupMemberJoinRevokeNotify: (notice, { isSentByMyself }) =>
    groupJoinRevokeNotice(notice, isSentByMyself),
  groupMemberQuit: groupMemberQuitNotice,
  groupManagerUpdateNotify: groupManagerNotice,
  groupTransferNotify: groupTransferNotice,
  groupMemberBanNotify: (notice, { twelveHour }) => groupMemberBanNotice(notice, twelveHour),
};

/** What a system notice says to its reader, as markup. Fails for notices that are new to us. */
export function noticeText(
  { msgContent }: UiMsg,
  { profileId, isSentByMyself }: Omit<Reader, "twelveHour">,
  twelveHour: boolean,
): string {
  // Without content or a body both are undefined, which finds no writer.
  const { case: kind, value: notice } = msgContent?.body ?? {};
  // The compiler can't link the kind to the type of its notice, hence the casts. The added
  // undefined keeps the check for unknown kinds necessary.
  const textOf = noticeTexts[kind as NoticeKind] as NoticeText<unknown> | undefined;
  return textOf?.(notice, { profileId, isSentByMyself, twelveHour }) ?? unrecognized();
}
