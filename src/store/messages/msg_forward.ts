import { translate } from "~/base/text";
import { parseMsgText, writeMsgText } from "~/base/token";
import * as dto from "~/dto";
import { userDisplayName } from "~/store/entries/display_name";
import { getChat, getUser } from "~/store/entries/lookup";
import type { UiMsg, VamuxContext } from "~/store/records";
import { mentionAllId } from "./mention";

/** A message as it is sent on to another chat, where nobody is to be mentioned again. */
export function msgForwardPrepare(state: VamuxContext, msg: UiMsg): UiMsg {
  const content = msg.msgContent;
  switch (content?.body.case) {
    case "groupAnnouncement": {
      const { msgText } = content.body.value;
      const value = dto.change(msgText, { content: `群公告\n${msgText.content}` });
      const msgBase = msg.msgBase ?? dto.emptyOf(dto.MsgBaseSchema);
      return msg.with({
        msgBase: dto.change(msgBase, { msgType: dto.MsgType.TEXT }),
        msgContent: dto.change(content, { body: { case: "text", value } }),
      });
    }
    case "text": {
      const text = content.body.value;
      const value = dto.change(text, {
        content: withMentionNames(state, msg, text),
        mentionUserList: [],
      });
      return msg.with({ msgContent: dto.change(content, { body: { case: "text", value } }) });
    }
    case "mergeForward": {
      const value = dto.change(content.body.value, { formerForwardMsgId: msg.msgId });
      return msg.with({
        msgContent: dto.change(content, { body: { case: "mergeForward", value } }),
      });
    }
    default:
      return msg;
  }
}

function withMentionNames(state: VamuxContext, msg: UiMsg, text: dto.MsgText): string {
  const chat = getChat(state, msg.msgBase?.chatId);
  const pieces = parseMsgText(text.content).map((piece) => {
    if ("text" in piece || piece.kind !== "mention") return piece;
    const userId = piece.payload;
    const mention = text.mentionUserList.find((each) => each.userId === userId);
    if (!mention) return piece;
    // My own remark for someone is none of the others' business.
    const name =
      userId === mentionAllId
        ? translate("common.mention_all_members", "所有人")
        : userDisplayName(getUser(state, userId), chat, false) || mention.userName;
    return { text: `@${name}` };
  });
  return writeMsgText(pieces);
}

/** Messages are forwarded in the order of their chat. */
export function msgForwardOrder(a: UiMsg, b: UiMsg): number {
  return (
    compare(a.chatSeqIdClient, b.chatSeqIdClient) ||
    compare(a.msgBase?.chatSeqId, b.msgBase?.chatSeqId) ||
    compare(a.msgId, b.msgId)
  );
}

function compare<T extends bigint | string>(a: T | undefined, b: T | undefined): number {
  if (a === undefined || b === undefined || a === b) return 0;
  return a < b ? -1 : 1;
}
