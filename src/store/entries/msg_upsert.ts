import * as dto from "~/dto";
import { UiMsg, type VamuxContext } from "~/store/records";
import type { UiMsgPatch } from "~/store/records/patch";
import { chatUpsertMany } from "./chat_upsert";
import { entriesUpsert, merged, type Patches, patchedIds, type UpsertOptions } from "./upsert";

export function msgUpsert(
  state: VamuxContext,
  msgId: string,
  patch: UiMsgPatch,
  options?: UpsertOptions,
): VamuxContext {
  return msgUpsertMany(state, [[msgId, patch]], options);
}

export function msgUpsertMany(
  state: VamuxContext,
  patches: Patches<UiMsgPatch>,
  options: UpsertOptions = {},
): VamuxContext {
  const me = state.profile.userId;
  const byId = entriesUpsert(
    state.msg.byId,
    patches,
    options,
    (msgId) => new UiMsg({ msgId }),
    (msg, patch) =>
      isMyRecall(msg, patch, me) ? msg : merged(msg, withLocalFacts(msg, patch), options),
  );
  const next = state.with({ msg: state.msg.with({ byId }) });
  return chatSeqIdsRaise(next, patchedIds(patches));
}

/** A message that I recalled keeps its text on this device, so that I can edit it again. */
function isMyRecall({ msgBase }: UiMsg, patch: UiMsgPatch, me: string): boolean {
  return (
    msgBase?.msgStatus === dto.MsgStatus.RECALLED &&
    msgBase.senderId === me &&
    patch.msgBase?.msgStatus === dto.MsgStatus.RECALLED
  );
}

/** Where a message from the server stands. Between two of them there is room for those being sent. */
export function msgPlaceOf(chatSeqId: bigint): bigint {
  return chatSeqId * 1000n;
}

/** Keeps what only this device knows: the message's place in its chat and its client id. */
function withLocalFacts(msg: UiMsg, patch: UiMsgPatch): UiMsgPatch {
  const { msgBase } = patch;
  const { msgIdClient } = msg.msgBase ?? {};
  const chatSeqIdClient =
    patch.chatSeqIdClient || msg.chatSeqIdClient || (msgBase && msgPlaceOf(msgBase.chatSeqId));
  return msgBase && msgIdClient && !msgBase.msgIdClient
    ? { ...patch, chatSeqIdClient, msgBase: dto.change(msgBase, { msgIdClient }) }
    : { ...patch, chatSeqIdClient };
}

/** Each chat knows its highest client sequence id: the next message sent there takes the one after. */
function chatSeqIdsRaise(state: VamuxContext, msgIds: Iterable<string>): VamuxContext {
  const highest = new Map<string, bigint>();
  for (const msgId of msgIds) {
    const msg = state.msg.byId.get(msgId);
    const chatId = msg?.msgBase?.chatId;
    if (!chatId || !msg.chatSeqIdClient) continue;
    const known = highest.get(chatId) ?? state.chat.byId.get(chatId)?.maxChatSeqIdClient ?? 0n;
    if (msg.chatSeqIdClient > known) highest.set(chatId, msg.chatSeqIdClient);
  }
  const patches = Array.from(
    highest,
    ([chatId, maxChatSeqIdClient]) => [chatId, { maxChatSeqIdClient }] as const,
  );
  return chatUpsertMany(state, patches, { createIfMissing: true });
}
