/*
 * Builds the markup strings for people joining a group and for invitations taken back. People,
 * groups and departments go in as tokens, with translated words between them, and whoever shows
 * the string turns the tokens into names. The wording depends on the reader: the one who acted
 * sees the groups and departments that were picked, others see just the people.
 */
import { translate, translator } from "~/base/text";
import { chatToken, departmentToken, userListToken, userToken } from "~/base/token";
import * as dto from "~/dto";
import { joinedUserIds } from "~/store/messages/msg_kinds";
import { historyPhrase } from "./group_settings_notice";

const { GroupJoinSource } = dto;

/** Who invited others reads of the groups and departments they chose, everyone else of the people. */
export function groupMemberJoinNotice(
  notice: dto.MsgGroupMemberJoin,
  profileId: string,
  twelveHour: boolean,
): string {
  const t = translator("common.msg_render.group_member_join");
  const operator = userToken(notice.operatorId);
  const who =
    notice.operatorId === profileId ? inviteesText(notice) : userListToken(joinedUserIds(notice));
  // The phrase fills {{text}} in each ending below: "可以查看全部的" gives "新成员可以查看全部的历史消息".
  const variables = { text: historyPhrase(notice.groupNewMemberViewHistory, twelveHour) };
  const history = { variables };

  switch (notice.source) {
    // Here the operator invites and stands first. For a card, a QR code or a link the new member
    // stands first and the operator is the one who shared it.
    case GroupJoinSource.GROUP_JOIN_BY_ADD: {
      const end = t("by_add.2", "加入群聊，新成员{{text}}历史消息", history);
      return `${operator} ${t("by_add.1", "邀请")} ${who} ${end}`;
    }
    case GroupJoinSource.GROUP_JOIN_BY_GROUP_CARD: {
      const end = t("by_group_card.2", "分享的群名片加入群聊，新成员{{text}}历史消息", history);
      return `${who} ${t("by_group_card.1", "通过")} ${operator} ${end}`;
    }
    case GroupJoinSource.GROUP_JOIN_BY_SCAN_QR_CODE: {
      const end = t("by_scan_qr_code.2", "分享的群二维码加入群聊，新成员{{text}}历史消息", history);
      return `${who} ${t("by_scan_qr_code.1", "通过")} ${operator} ${end}`;
    }
    case GroupJoinSource.GROUP_JOIN_BY_LINK: {
      const end = t("by_link.2", "分享的群链接加入群聊，新成员{{text}}历史消息", history);
      return `${who} ${t("by_link.1", "通过")} ${operator} ${end}`;
    }
    // The operator is left out, since the sentence gives the change of department as the cause.
    case GroupJoinSource.GROUP_JOIN_BY_DEPARTMENT_AUTO_JOIN: {
      const end = t("by_department_auto_join.2", "加入群聊，新成员{{text}}历史消息", history);
      return `${t("by_department_auto_join.1", "因部门变更")} ${who} ${end}`;
    }
    case GroupJoinSource.GROUP_JOIN_BY_SEARCH:
      return `${who} ${t("by_search.1", "通过搜索加入群聊，新成员{{text}}历史消息", history)}`;
    // A source without its own case still gets a plain sentence, unlike the quit notices, which
    // throw.
    default:
      return `${who} ${t("by_fallback.1", "加入群聊，新成员{{text}}历史消息", history)}`;
  }
}

/** People, groups and departments, as someone has chosen them. */
export function inviteesText({
  userIdList,
  chatList,
  departmentList,
}: Pick<dto.MsgGroupMemberJoin, "userIdList" | "chatList" | "departmentList">): string {
  const t = translator("common.msg_render.group_member_join");
  // The people form one list token and so count as one part. One person and the groups G1 and G2
  // give two parts, which read "person、群聊 (G1、G2)". Empty lists add no part, and three empty ones
  // give an empty string.
  const parts = userIdList.length > 0 ? [userListToken(userIdList)] : [];
  if (chatList.length > 0) {
    const chats = listed(chatList.map(({ chatId }) => chatToken(chatId)));
    parts.push(t("invite.chat_prefix", "群聊 (") + chats + t("invite.chat_suffix", ")"));
  }
  if (departmentList.length > 0) {
    const departments = listed(departmentList.map((item) => departmentToken(item.departmentId)));
    parts.push(
      t("invite.department_prefix", "部门 (") + departments + t("invite.department_suffix", ")"),
    );
  }
  return listed(parts);
}

/** Who took an invitation back reads of what they chose, everyone else of the people. */
export function groupJoinRevokeNotice(
  { operatorId, option, userIdList }: dto.MsgGroupMemberJoinRevokeNotify,
  isSentByMyself: boolean,
): string {
  const t = translator("common.msg_render.group_member_join_revoke_notify");
  // Counts the people of the whole notice, and the same number is shown for a group and for a
  // department.
  const count = userIdList.length;
  const parts = option.userId ? [userListToken(userIdList)] : [];
  // With 5 people this adds "群聊 (name，共 5 人)". The count sits inside the closing half of the
  // brackets, so both halves have to be translated as a pair.
  if (option.chatId && isSentByMyself) {
    const end = t("group_right", "，共 {{count}} 人)", { count });
    parts.push(t("group_left", "群聊 (") + chatToken(option.chatId) + end);
  }
  if (option.departmentId && isSentByMyself) {
    const end = t("department_right", "，共 {{count}} 人)", { count });
    parts.push(t("department_left", "部门 (") + departmentToken(option.departmentId) + end);
  }
  // The parts built above are used only for the sender; other readers get the list of people
  // whatever the option says.
  const who = isSentByMyself ? parts.join("") : userListToken(userIdList);
  const begin = t("revoke.prefix", "撤销了入群申请") + t("common.comma", "，");
  return `${userToken(operatorId)} ${begin}${who} ${t("revoke.suffix", "被移出了群聊")}`;
}

/**
 * Looks the mark up on each call rather than once at load. A single token comes back without a
 * mark.
 */
const listed = (tokens: readonly string[]) => tokens.join(translate("common.pause_mark", "、"));
