/** The road of my messages: they show at once, then they are sent. The server's own copy confirms them. */

import { privateChatId } from "~/actions/chat_list/private_chat";
import { isServerRefusal, throwingApiClient } from "~/api";
import { QuietRefusal, Refusal } from "~/base/refusal";
import { translate } from "~/base/text";
import { writeMsgText } from "~/base/token";
import * as dto from "~/dto";
import { entityCache } from "~/store/entity_cache";
import { getChat, getMsg, getSticker, privateChatPeerId } from "~/store/entries/lookup";
import { isMsgDeleted } from "~/store/entries/msg_predicates";
import { action } from "~/store/event_bus";
import { pendingMsg } from "~/store/messages/msg_pending";
import { msgMarkSending, msgMarkSentFailed, msgResendRestamp } from "~/store/messages/msg_status";
import { unsentMsgAdd } from "~/store/messages/msg_unsent";
import { uploadFiles } from "~/store/messages/msg_upload";
import type { UiMsgUpload } from "~/store/records";
import { currentState, listenToStore, perform, registerReducer, updateState } from "~/store/store";
import { LostFile } from "~/transfer";
import { msgUploadAll } from "./msg_upload_all";

/** From when on a message shows that it is still being sent. */
const SLOW_MS = 1000;

export interface MsgTarget {
  /** A chat's id, or that of a user, to whom it goes in private. */
  readonly target: string;
  readonly targetIsUser?: boolean;
}

/** What a message says, wherever it goes. */
export interface MsgToSend {
  readonly msgType: dto.MsgType;
  readonly msgContent: dto.MsgContent;
  /** Files that go up first. */
  readonly uploadList?: readonly UiMsgUpload[];
}

/** Ends when the server has the message, or fails. Then it stands in its chat as failed. */
export class MsgSendAction extends action<
  MsgTarget &
    MsgToSend & {
      replyMsgId?: string;
      order?: MsgOrder;
      /** It shows in its chat, under this id until the server has confirmed it. */
      onQueued?: (msgId: string) => void;
    }
>() {}

export class TextMsgSendAction extends action<MsgTarget & { text: string }>() {}
export class StickerMsgSendAction extends action<MsgTarget & { stickerId: string }>() {}

/** Sends a failed message again, from the end of its chat. */
export class MsgResendAction extends action<{ msgId: string; order?: MsgOrder }>() {}

export function msgSendReducersRegister() {
  registerReducer(MsgSendAction, async ({ target, targetIsUser, order, onQueued, ...draft }) => {
    const chatId = targetIsUser ? await privateChatId(target) : target;
    if (!getChat(currentState(), chatId)) throw new Refusal();

    const msg = pendingMsg(currentState(), { ...draft, chatId });
    updateState((state) => unsentMsgAdd(state, msg));
    // On its way before anything is drawn, and before a notice that I have stopped typing: the other's
    // device holds back what follows a push closely.
    const delivered = msgDeliver(msg.msgId, order);
    onQueued?.(msg.msgId);
    await delivered;
  });

  registerReducer(TextMsgSendAction, async ({ text, ...target }) => {
    if (text === "") return;
    await msgSendQuietly({ ...target, ...textMsg(text) });
  });

  registerReducer(StickerMsgSendAction, async ({ stickerId, ...target }) => {
    if (!getSticker(currentState(), stickerId)) await entityCache.fetchStickers([stickerId]);
    const sticker = getSticker(currentState(), stickerId);
    if (!sticker) throw new Refusal();
    const value = dto.make(dto.MsgStickerSchema, { sticker });
    await msgSendQuietly({ ...target, ...msgToSend({ case: "sticker", value }) });
  });

  registerReducer(MsgResendAction, async ({ msgId, order }) => {
    const before = currentState();
    const uploads = getMsg(before, msgId)?.uploadList ?? [];
    if (uploads.flatMap(uploadFiles).some((file) => file instanceof LostFile)) {
      throw new Refusal(translate("common.msg_file_lost", "文件已不在此设备上，请重新选择"));
    }
    updateState((state) => msgResendRestamp(state, msgId));
    if (currentState() !== before) await msgDeliver(msgId, order);
  });
}

/** A text that is sent as it stands. What looks like a token in it does nothing. */
export function textMsg(text: string): MsgToSend {
  const content = writeMsgText([{ text }]);
  return msgToSend({ case: "text", value: dto.make(dto.MsgTextSchema, { content }) });
}

export function msgToSend(body: dto.MsgBody, uploadList?: readonly UiMsgUpload[]): MsgToSend {
  return {
    msgType: dto.msgTypeOf(body.case),
    msgContent: dto.make(dto.MsgContentSchema, { body }),
    uploadList,
  };
}

/** One that isn't delivered shows so in its chat. */
export async function msgSendQuietly(msg: MsgTarget & MsgToSend): Promise<void> {
  const sent = await perform(new MsgSendAction(msg));
  if (!sent.ok) throw new QuietRefusal(sent.reason);
}

/** For messages that are sent together: their files go up at once, but they arrive one after the other. */
export class MsgOrder {
  /** What the next one has to wait for. */
  before?: Promise<unknown>;

  /** With a type, they wait only for those of it. */
  constructor(private readonly type?: dto.MsgType) {}

  add(msgId: string, sent: Promise<void>): void {
    const msgType = getMsg(currentState(), msgId)?.msgBase?.msgType;
    if (this.type && this.type !== msgType) return;
    this.before = Promise.all([this.before, sentOrHeld(msgId, sent)]);
  }
}

/** A message whose upload the member holds lets those behind it pass. */
function sentOrHeld(msgId: string, sent: Promise<void>): Promise<void> {
  return new Promise((resolve) => {
    const pass = () => {
      stop();
      resolve();
    };
    const stop = listenToStore((state) => {
      const uploads = getMsg(state, msgId)?.uploadList;
      if (uploads?.some(({ progress }) => progress?.isPause)) pass();
    });
    sent.then(pass, pass);
  });
}

function msgDeliver(msgId: string, order?: MsgOrder): Promise<void> {
  const delivered = msgDeliverAfter(order?.before, msgId);
  order?.add(msgId, delivered);
  return delivered;
}

async function msgDeliverAfter(before: Promise<unknown> | undefined, msgId: string): Promise<void> {
  const sender = currentState().profile.userId;
  const slow = setTimeout(() => updateState((state) => msgMarkSending(state, msgId)), SLOW_MS);
  const hasFiles = Boolean(getMsg(currentState(), msgId)?.uploadList?.length);
  const isSent = (!hasFiles || (await filesReady(msgId, before))) && (await msgSend(msgId));
  clearTimeout(slow);

  const msg = getMsg(currentState(), msgId);
  if (isMsgDeleted(msg) || currentState().profile.userId !== sender) return;
  // Its own copy may have come though the answer got lost.
  if (isSent || !msg) return;
  updateState((state) => msgMarkSentFailed(state, msgId));
  throw new QuietRefusal();
}

async function filesReady(msgId: string, before?: Promise<unknown>): Promise<boolean> {
  const areUploaded = await msgUploadAll(msgId);
  if (areUploaded) await before;
  return areUploaded;
}

async function msgSend(msgId: string): Promise<boolean> {
  const msg = getMsg(currentState(), msgId);
  if (!msg?.msgBase || isMsgDeleted(msg)) return false;
  const { msgIdClient, msgType, chatId } = msg.msgBase;
  try {
    await throwingApiClient.msgSend({
      msgIdClient,
      msgType,
      chatId,
      msgContent: msg.msgContent,
      replyMsgId: msg.msgPropReply?.replyMsgId,
      isPin: msg.msgPropPin?.isPin,
    });
    return true;
  } catch (error) {
    if (isServerRefusal(error)) refusalExplain(chatId);
    return false;
  }
}

/** Who may write can change without a notice. The footer of the chat says why, once its records do. */
function refusalExplain(chatId: string): void {
  const peerId = privateChatPeerId(currentState(), getChat(currentState(), chatId));
  void entityCache.fetchChats([chatId], { force: true });
  if (peerId) void entityCache.fetchUsers([peerId], { force: true });
}
