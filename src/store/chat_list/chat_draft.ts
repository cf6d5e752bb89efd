/** What a member has written in a chat without sending it. */
import { serverNowMs } from "~/base/clock";
import { sameValue } from "~/base/value";
import * as dto from "~/dto";
import { chatUpsert, chatUpsertMany } from "~/store/entries/chat_upsert";
import { getChat } from "~/store/entries/lookup";
import { UiMsg, type VamuxContext } from "~/store/records";
import { chatListTabsRefresh, chatListTabsUpdateChat } from "./chat_list_tabs";

export interface ChatDraft {
  readonly text?: dto.MsgText;
  readonly replyMsgId?: string;
}

/** The chat moves to its new place in the lists, unless it had this very draft already. */
export function localDraftSet(
  state: VamuxContext,
  chatId: string,
  { text, replyMsgId }: ChatDraft,
): VamuxContext {
  const before = getChat(state, chatId)?.localDraft;
  const msgContent =
    text && dto.make(dto.MsgContentSchema, { body: { case: "text", value: text } });
  const msgPropReply = replyMsgId ? dto.make(dto.MsgPropReplySchema, { replyMsgId }) : undefined;
  if (sameValue(before?.msgContent, msgContent) && sameValue(before?.msgPropReply, msgPropReply)) {
    return state;
  }

  const msgBase = dto.make(dto.MsgBaseSchema, {
    chatId,
    msgType: text && dto.MsgType.TEXT,
    msgCreatedAt: BigInt(serverNowMs()),
  });
  const isDraft = msgContent !== undefined || msgPropReply !== undefined;
  const localDraft = isDraft ? new UiMsg({ msgBase, msgContent, msgPropReply }) : undefined;
  return chatListTabsUpdateChat(chatUpsert(state, chatId, { localDraft }), chatId);
}

export function localDrafts(state: VamuxContext): UiMsg[] {
  return [...state.chat.byId.values()].flatMap(({ localDraft }) => localDraft ?? []);
}

/** Puts back what was kept. The chats themselves may still be on their way from the server. */
export function localDraftsRestore(state: VamuxContext, drafts: readonly UiMsg[]): VamuxContext {
  const patches = drafts.flatMap((localDraft) => {
    const { chatId = "" } = localDraft.msgBase ?? {};
    return getChat(state, chatId)?.localDraft ? [] : [[chatId, { localDraft }] as const];
  });
  return chatListTabsRefresh(
    chatUpsertMany(state, patches, { createIfMissing: true }),
    patches.map(([chatId]) => chatId),
  );
}
