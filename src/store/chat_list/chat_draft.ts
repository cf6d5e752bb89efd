/** What a member has written in a chat without sending it. */
import { serverNowMs } from "~/base/clock";
import { sameValue } from "~/base/value";
import * as dto from "~/dto";
import { chatUpsert, chatUpsertMany } from "~/store/entries/chat_upsert";
import { getChat } from "~/store/entries/lookup";
import { msgTextOf } from "~/store/messages/mention";
import { UiMsg, type VamuxContext } from "~/store/records";
import { chatListTabsRefresh, chatListTabsUpdateChat } from "./chat_list_tabs";

export interface ChatDraft {
  readonly text?: dto.MsgText;
  readonly replyMsgId?: string;
}

/**
 * The chat moves to its new place in the lists, unless it had this very draft already. `before` is the draft on
 * which it was written, and another window may have changed that meanwhile.
 */
export function localDraftSet(
  state: VamuxContext,
  chatId: string,
  draft: ChatDraft,
  before: UiMsg | undefined,
): VamuxContext {
  const now = getChat(state, chatId)?.localDraft;
  const localDraft = draftsJoined(before, now, draftMsg(chatId, draft));
  if (sameDraft(now, localDraft)) return state;
  return chatListTabsUpdateChat(chatUpsert(state, chatId, { localDraft }), chatId);
}

function draftMsg(chatId: string, { text, replyMsgId }: ChatDraft): UiMsg | undefined {
  if (!text && !replyMsgId) return undefined;
  return new UiMsg({
    msgBase: dto.make(dto.MsgBaseSchema, {
      chatId,
      msgType: text && dto.MsgType.TEXT,
      msgCreatedAt: BigInt(serverNowMs()),
    }),
    msgContent: text && dto.make(dto.MsgContentSchema, { body: { case: "text", value: text } }),
    msgPropReply: replyMsgId ? dto.make(dto.MsgPropReplySchema, { replyMsgId }) : undefined,
  });
}

/** Whenever it was written. */
function sameDraft(a: UiMsg | undefined, b: UiMsg | undefined): boolean {
  return sameValue(a?.msgContent, b?.msgContent) && sameValue(a?.msgPropReply, b?.msgPropReply);
}

/** What two windows have made of one draft. Nothing that was written in either gets lost. */
function draftsJoined(
  before: UiMsg | undefined,
  theirs: UiMsg | undefined,
  mine: UiMsg | undefined,
): UiMsg | undefined {
  if (sameDraft(theirs, mine) || sameDraft(before, mine)) return theirs;
  if (sameDraft(before, theirs)) return mine;
  if (!theirs || !mine) return theirs ?? mine;
  const [above, below] = [textOf(theirs), textOf(mine)];
  const added = below.content.replace(textOf(before).content, "");
  const text = dto.make(dto.MsgTextSchema, {
    content: [above.content, added].filter(Boolean).join("\n"),
    mentionUserList: [...above.mentionUserList, ...below.mentionUserList],
    emojiList: [...above.emojiList, ...below.emojiList],
  });
  const { replyMsgId } = mine.msgPropReply ?? theirs.msgPropReply ?? {};
  const { chatId = "" } = mine.msgBase ?? {};
  return draftMsg(chatId, { text: text.content ? text : undefined, replyMsgId });
}

const textOf = (draft: UiMsg | undefined) => msgTextOf(draft) ?? dto.emptyOf(dto.MsgTextSchema);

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
 * stays too. The chats themselves may still be on their way from the server.
 */
export function localDraftsTake(state: VamuxContext, before: Drafts, now: Drafts): VamuxContext {
  const patches = [...new Set([...before.keys(), ...now.keys()])].flatMap((chatId) => {
    const mine = getChat(state, chatId)?.localDraft;
    const localDraft = draftsJoined(before.get(chatId), now.get(chatId), mine);
    return sameValue(localDraft, mine) ? [] : [[chatId, { localDraft }] as const];
  });
  return chatListTabsRefresh(
    chatUpsertMany(state, patches, { createIfMissing: true }),
    patches.map(([chatId]) => chatId),
  );
}
