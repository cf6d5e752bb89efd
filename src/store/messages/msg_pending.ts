/** My messages on their way to the server. */
import { serverNowMs } from "~/base/clock";
import { randomAlnum } from "~/base/id";
import * as dto from "~/dto";
import { chatLatestMsg, getChat, getMsg } from "~/store/entries/lookup";
import { isMsgLocalOnly, isMsgSentByMe } from "~/store/entries/msg_predicates";
import { UiMsg, type UiMsgUpload, type VamuxContext } from "~/store/records";

export interface MsgDraft {
  readonly chatId: string;
  readonly msgType: dto.MsgType;
  readonly msgContent: dto.MsgContent;
  readonly replyMsgId?: string;
  readonly uploadList?: readonly UiMsgUpload[];
}

/** One prefix for each run keeps the ids of different runs apart. */
const clientIdPrefix = randomAlnum(10);
const clientIdForm = /^\w{10}:\d+$/;
let lastClientNumber = 0;

/** The message as it shows until the server sends its own copy back. */
export function pendingMsg(state: VamuxContext, draft: MsgDraft): UiMsg {
  const { chatId, msgType, msgContent, replyMsgId, uploadList } = draft;
  lastClientNumber += 1;
  const msgIdClient = `${clientIdPrefix}:${lastClientNumber}`;
  const { chatSeqIdClient, ...fields } = atChatEnd(state, chatId, uploadList);
  return new UiMsg({
    msgId: msgIdClient,
    msgBase: dto.make(dto.MsgBaseSchema, {
      ...fields,
      msgIdClient,
      msgType,
      chatId,
      senderId: state.profile.userId,
    }),
    msgContent,
    msgPropReply: replyMsgId ? dto.make(dto.MsgPropReplySchema, { replyMsgId }) : undefined,
    chatSeqIdClient,
    uploadList,
  });
}

/** What a message is given when it is sent or sent again: now, and after all others in its chat. */
export function atChatEnd(
  state: VamuxContext,
  chatId: string,
  uploadList: readonly UiMsgUpload[] | undefined,
) {
  const chat = getChat(state, chatId);
  return {
    msgStatus: uploadList?.length ? dto.MsgStatus.SENDING : dto.MsgStatus.VISIBLE,
    msgCreatedAt: BigInt(serverNowMs()),
    chatSeqId: chatLatestMsg(state, chat)?.msgBase?.chatSeqId ?? 0n,
    chatSeqIdClient: (chat?.maxChatSeqIdClient ?? 0n) + 1n,
  };
}

/**
 * The message of mine that this one from the server confirms. A client id alone proves nothing:
 * anybody can send one.
 */
export function pendingMsgOf(state: VamuxContext, msgBase: dto.MsgBase): UiMsg | undefined {
  const pending = getMsg(state, msgBase.msgIdClient);
  const isConfirmed = isMsgLocalOnly(pending) && pending?.msgBase?.senderId === msgBase.senderId;
  return isConfirmed ? pending : undefined;
}

/** A message under the id that it had when the member turned to it. One of mine may have got its number since. */
export function msgTurnedTo(state: VamuxContext, msgId: string): UiMsg | undefined {
  const msg = getMsg(state, msgId);
  if (msg || !clientIdForm.test(msgId)) return msg; // to look through all takes a while
  return state.msg.byId.find(
    (msg) => msg.msgBase?.msgIdClient === msgId && isMsgSentByMe(state, msg),
  );
}
