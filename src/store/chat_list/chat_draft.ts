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

/** By their chats. */
export type Drafts = ReadonlyMap<string, UiMsg>;

export function localDrafts(state: VamuxContext): Drafts {
  const chats = [...state.chat.byId.values()];
  return draftsByChat(chats.flatMap(({ localDraft }) => localDraft ?? []));
}

export function draftsByChat(drafts: readonly UiMsg[]): Drafts {
  return new Map(drafts.map((draft) => [draft.msgBase?.chatId ?? "", draft]));
}

/**
 * Takes up how the drafts on the device have changed from `before` to `now`. What has changed here since then
 * stays. The chats themselves may still be on their way from the server.
 */
export function localDraftsTake(state: VamuxContext, before: Drafts, now: Drafts): VamuxContext {
  const patches = [...new Set([...before.keys(), ...now.keys()])].flatMap((chatId) => {
    const [old, localDraft] = [before.get(chatId), now.get(chatId)];
    const isNews = !sameValue(old, localDraft);
    const isChangedHere = !sameValue(old, getChat(state, chatId)?.localDraft);
    return isNews && !isChangedHere ? [[chatId, { localDraft }] as const] : [];
  });
  return chatListTabsRefresh(
    chatUpsertMany(state, patches, { createIfMissing: true }),
    patches.map(([chatId]) => chatId),
  );
}
