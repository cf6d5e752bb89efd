/*
 * Takes the member into a group, either straight from known facts through joinGroup or from a
 * tapped card through groupCardJoin, which first checks the card and fetches the group where it
 * has a session. Both paths meet at the confirmation in joinGroup. From there the request goes out
 * at once, or after a note has been written on a page of its own. Either way `join` sends it and
 * tells the outcome.
 */
import {
  GroupJoinAction,
  type GroupToJoin,
  SharedGroupGetAction,
} from "~/actions/groups/group_join";
import { serverNowMs } from "~/base/clock";
import { latestTap } from "~/base/latest_tap";
import { nav } from "~/base/nav";
import { plainName } from "~/base/plain_name";
import { translator } from "~/base/text";
import { showErrorToast, showInfoToast, showSuccessToast } from "~/base/toast";
import { whileLoading } from "~/base/while_loading";
import type * as dto from "~/dto";
import { isGroupDisbanded } from "~/store/entries/chat_predicates";
import { groupChatDisplayName } from "~/store/entries/display_name";
import { getChat } from "~/store/entries/lookup";
import { currentState, perform } from "~/store/store";
import { showConfirmDialog } from "~/widgets/lm_dialog/app_dialog";

const t = translator("common.msg_render.group_card");

const NOTE_LENGTH = 150;

interface GroupFacts {
  readonly name: string;
  /** The group as the server has described it. */
  readonly groupBase?: dto.ChatBase_GroupBase;
}

/** Lets the member into a group, once they have confirmed it. True when they are in, or have asked to be. */
export async function joinGroup(
  group: GroupToJoin,
  { name, groupBase }: GroupFacts,
): Promise<boolean> {
  // Without `groupBase` neither this check nor the one for a note applies, and a confirmed join
  // goes straight to the server.
  if (groupBase?.groupIsDisbanded) {
    disbandedTell();
    return false;
  }
  const variables = { groupName: name };
  const isConfirmed = await showConfirmDialog({
    title: t("confirm_join_group", "加入群聊确认"),
    content: t("confirm_join_group.hint", "是否要加入群聊“{{groupName}}”？", { variables }),
  });
  if (!isConfirmed) return false;
  return groupBase?.groupJoinConfirm ? openJoinGroupRequest(group) : join(group);
}

const disbandedTell = () => showInfoToast(t("group_is_disbanded", "群聊已解散"));

/** A tap on the card of a group. */
export async function groupCardJoin(card: dto.MsgGroupCard): Promise<void> {
  // Taken before the request below, so that its answer can be dropped if this tap is no longer
  // wanted by then.
  const isWanted = latestTap();
  const { chatId, groupJoinSession, groupJoinSessionExpiresAt: expiresAt } = card;
  if (isGroupDisbanded(getChat(currentState(), chatId))) return disbandedTell();
  // An expiry of 0 means there is none. The bound itself counts as expired: with an expiry of
  // 1000, a server time of 999 passes and 1000 doesn't.
  if (expiresAt > 0n && expiresAt <= BigInt(serverNowMs())) {
    return showInfoToast(t("group_card_is_expired", "群名片已过期"));
  }
  // Public groups let people in without one.
  if (!groupJoinSession) {
    // No server description is at hand on this path, so the name comes from the card and
    // `groupBase` stays out.
    await joinGroup({ chatId }, { name: plainName(card.groupName) });
    return;
  }
  const { value: chat, reason } = await whileLoading(
    perform(new SharedGroupGetAction({ groupJoinSession })),
  );
  if (!isWanted()) return;
  if (!chat) return showErrorToast(reason ?? t("join_group_failed", "加入群聊失败！"));
  await joinGroup(
    { chatId, groupJoinSession },
    {
      name: groupChatDisplayName(chat.chatBase, undefined, chat),
      groupBase: chat.chatBase.groupBase,
    },
  );
}

/**
 * True also when the request still awaits approval: `needVerify` changes the message, not the
 * result. A failure with a reason shows that reason; one without shows the general error.
 */
async function join(group: GroupToJoin & { note?: string }): Promise<boolean> {
  const { ok, value, reason } = await whileLoading(perform(new GroupJoinAction(group)));
  if (!ok) {
    if (reason) showInfoToast(reason);
    else showErrorToast(t("join_group_failed", "加入群聊失败！"));
  } else if (value.needVerify) {
    showSuccessToast(t("request.success", "申请已发送，请等待群主或管理员确认"));
  } else showSuccessToast(t("join_group_successful", "已加入群聊！"));
  return ok;
}

/** Whoever has to be let in says why. True once the request is on its way. */
async function openJoinGroupRequest(group: GroupToJoin): Promise<boolean> {
  // Set by `onSave` and read after the page has given its result, so leaving without sending
  // answers false.
  let isSent = false;
  const page = nav.push("/common/text_edit", {
    title: t("request_to_join", "申请进群"),
    placeholder: t("input_note", "该群已开启进群确认，可留言填写进群原因"),
    saveText: t("common.confirm", "确定"),
    maxLength: NOTE_LENGTH,
    maxLines: 5,
    async onSave(note) {
      if (!note) return showInfoToast(t("join_group_note.empty", "请填写进群原因"));
      // The page is closed here after a success alone; a failed request doesn't close it, and the
      // member can try again with the same note.
      isSent = await join({ ...group, note });
      if (isSent) nav.close(page.id);
    },
  });
  await page.result;
  return isSent;
}
