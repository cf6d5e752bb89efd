/** People mentioned in messages, and who of them has read it. */
import { writeMsgText } from "~/base/token";
import type * as dto from "~/dto";
import { getMsg } from "~/store/entries/lookup";
import { msgUpsert, msgUpsertMany } from "~/store/entries/msg_upsert";
import { UiMentionUser, type UiMsg, type VamuxContext } from "~/store/records";

/** Stands for everybody in the chat. */
export const mentionAllId = "all";
const mentionAllToken = writeMsgText([{ kind: "mention", payload: mentionAllId }]);

/** The text in which a message can mention people: its own, or that of an announcement. */
export function msgTextOf(msg: UiMsg | undefined): dto.MsgText | undefined {
  const body = msg?.msgContent?.body;
  if (body?.case === "text") return body.value;
  return body?.case === "groupAnnouncement" ? body.value.msgText : undefined;
}

export function isMsgMentioningMe(
  state: VamuxContext,
  msg: UiMsg | undefined,
  { mentionMe = true, mentionAll = true } = {},
): boolean {
  const { mentionUserList = [], content = "" } = msgTextOf(msg) ?? {};
  const isMentioned = (id: string) => mentionUserList.some(({ userId }) => userId === id);
  return (
    (mentionMe && isMentioned(state.profile.userId)) ||
    // The server lists people, and not always everybody.
    (mentionAll && (isMentioned(mentionAllId) || content.includes(mentionAllToken)))
  );
}

/** The mentioned people who haven't read a message as far as we know: whom to ask the server about. */
export function mentionsToAsk(msg: UiMsg | undefined): string[] {
  const readers = new Set(
    msg?.mentionUserList?.flatMap((user) => (user.isRead ? user.userId : [])),
  );
  const mentions = msgTextOf(msg)?.mentionUserList.map(({ userId }) => userId) ?? [];
  return mentions.filter((userId) => userId !== mentionAllId && !readers.has(userId));
}

/** Someone has read these messages, which matters for those that mention them. */
export function msgMentionsReadBy(
  state: VamuxContext,
  msgIds: readonly string[],
  userId: string,
): VamuxContext {
  const patches = msgIds.flatMap((msgId) => {
    const msg = getMsg(state, msgId);
    if (!mentionsToAsk(msg).includes(userId)) return [];
    const others = msg?.mentionUserList?.filter((user) => user.userId !== userId) ?? [];
    const mentionUserList = [...others, new UiMentionUser({ userId, isRead: true })];
    return [[msgId, { mentionUserList }] as const];
  });
  return msgUpsertMany(state, patches);
}

/** Takes over what the server says of the people it was asked about. */
export function msgMentionReadSet(
  state: VamuxContext,
  msgId: string,
  askedIds: readonly string[],
  { readUserIdList, unreadUserIdList, msgPropRead }: dto.MsgReadUserGetResp,
): VamuxContext {
  const asked = new Set(askedIds);
  const others = getMsg(state, msgId)?.mentionUserList?.filter(({ userId }) => !asked.has(userId));
  const mentionUserList = [
    ...(others ?? []),
    ...readUserIdList.map((userId) => new UiMentionUser({ userId, isRead: true })),
    ...unreadUserIdList.map((userId) => new UiMentionUser({ userId, isRead: false })),
  ];
  return msgUpsert(state, msgId, { msgPropRead, mentionUserList });
}
