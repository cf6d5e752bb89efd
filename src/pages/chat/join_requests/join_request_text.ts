/*
 * Builds the sentence that describes a join request, with a wording for each way of joining.
 * People are put in as tokens, not as plain names, so the result is markup and has to be drawn by
 * something that understands them, as the request card does with `MarkupText`.
 */
import { translator } from "~/base/text";
import { userToken } from "~/base/token";
import { inviteesText } from "~/common/msg_render/notice/group_join_notice";
import * as dto from "~/dto";

const {
  GROUP_JOIN_BY_ADD,
  GROUP_JOIN_BY_GROUP_CARD,
  GROUP_JOIN_BY_SCAN_QR_CODE,
  GROUP_JOIN_BY_LINK,
  GROUP_JOIN_BY_SEARCH,
} = dto.GroupJoinSource;

/** Who wants to join a group, and by what way, with names that can be tapped. */
export function joinRequestText(request: dto.MsgGroupMemberJoinRequest): string {
  const t = translator("pages.chat.join_group_request_list_page.widgets.join_group_request_item");
  const operator = userToken(request.operatorId);
  // The sentences about somebody's own request name the first user alone; an invitation passes the
  // whole request on, to name those invited.
  const first = userToken(request.userIdList[0] ?? "");
  switch (request.source) {
    case GROUP_JOIN_BY_ADD:
      return `${operator} ${t("by_add.1", "邀请")} ${inviteesText(request)} ${t("by_add.2", "加入群聊")}`;
    case GROUP_JOIN_BY_GROUP_CARD:
      return `${first} ${t("by_group_card.1", "通过")} ${operator} ${t("by_group_card.2", "分享的群名片，申请加入群聊")}`;
    case GROUP_JOIN_BY_SCAN_QR_CODE:
      return `${first} ${t("by_scan_qr_code.1", "通过扫描")} ${operator} ${t("by_scan_qr_code.2", "分享的群二维码，申请加入群聊")}`;
    case GROUP_JOIN_BY_LINK:
      return `${first} ${t("by_link.1", "通过点击")} ${operator} ${t("by_link.2", "分享的群链接，申请加入群聊")}`;
    case GROUP_JOIN_BY_SEARCH:
      // Whoever searched came by no one's share, so the operator is not named.
      return `${first} ${t("by_search.1", "通过搜索群聊，申请加入群聊")}`;
    default:
      return `${first} ${t("by_fallback.1", "通过")} ${operator} ${t("by_fallback.2", "申请加入群聊")}`;
  }
}
