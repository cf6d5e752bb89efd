/*
 * Works out from the state and a message what the reader may do with it, without changing either.
 * A few facts are gathered first, such as whether the chat can be written to, whether the server
 * has the message and whether it was recalled, and each right is then a combination of them.
 */
import * as dto from "~/dto";
import { canWrite, chatPageVm } from "~/pages/chat/chat_page_vm";
import { canManageMember, canPinInGroup } from "~/store/entries/chat_predicates";
import { getChat } from "~/store/entries/lookup";
import { isMsgLocalOnly, isMsgRecalled, isMsgSentByMe } from "~/store/entries/msg_predicates";
import { isMsgForwardable } from "~/store/messages/msg_forward";
import { canAddSticker } from "~/store/messages/sticker";
import type { UiMsg, VamuxContext } from "~/store/records";

/** A GIF would stand still afterwards. */
function isStillImage({ msgContent }: UiMsg): boolean {
  const body = msgContent?.body;
  const file = body?.case === "image" ? body.value.image.image : undefined;
  // An image without a uri doesn't count, while one without a mime type passes as still.
  return Boolean(file?.uri) && file?.mime !== "image/gif";
}

/** What I can do with a message now. */
export function msgRights(state: VamuxContext, msg: UiMsg) {
  const { msgStatus, msgType, chatId = "", senderId } = msg.msgBase ?? {};
  const chat = getChat(state, chatId);
  const canAct = canWrite(chatPageVm(state, chatId));
  const isMine = isMsgSentByMe(state, msg);
  const isKept = !isMsgLocalOnly(msg); // by the server
  const isRecalled = isMsgRecalled(msg);
  const isCall = msgType === dto.MsgType.RTC_ROOM_CARD;
  const isText = msgType === dto.MsgType.TEXT || msgType === dto.MsgType.GROUP_ANNOUNCEMENT;
  // Others' messages depend on rank: an admin may recall a member's, but not another admin's.
  const mayRecall = isMine || canManageMember(state, senderId, chatId);
  // Being recalled is left out here on purpose of unpin: a recalled message that is still marked
  // can lose its mark, but can't get a new one.
  const canPin = canAct && isKept && !isCall && canPinInGroup(chat);
  const isPinned = msg.msgPropPin?.isPin ?? false;
  return {
    viewAudio: msgType === dto.MsgType.AUDIO && isKept && !isRecalled,
    copy: isText && !isRecalled,
    addSticker: canAddSticker(state, msg),
    forward: isMsgForwardable(msg),
    editImage: !isRecalled && isStillImage(msg),
    reply: canAct && isKept,
    react: canAct && isKept,
    pin: canPin && !isPinned && !isRecalled,
    unpin: canPin && isPinned,
    favorite: isKept && !isRecalled && !isCall,
    recall: canAct && isKept && !isRecalled && !isCall && mayRecall,
    resend: !isKept && isMine && msgStatus === dto.MsgStatus.SENT_FAILED,
  };
}
