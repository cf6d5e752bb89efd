/**
 * Chats, users and departments as the server sends them, with the records that they carry inside.
 * Whoever applies them tells the entity cache too, so that they aren't fetched again.
 */
import * as dto from "~/dto";
import { chatListTabsRefresh } from "./chat_list/chat_list_tabs";
import { chatUpsertMany } from "./entries/chat_upsert";
import { departmentUpsertMany, orgUpsertMany } from "./entries/directory_upsert";
import { getChat } from "./entries/lookup";
import { msgUpsertMany } from "./entries/msg_upsert";
import { userUpsert, userUpsertMany } from "./entries/user_upsert";
import { msgsApply } from "./messages/msg_arrival";
import { unreadBetween } from "./messages/msg_read";
import type { VamuxContext } from "./records";
import { UiChatPatch, UiDepartmentPatch, UiMsgPatch, UiUserPatch } from "./records/patch";

const create = { createIfMissing: true };

export function chatsApply(state: VamuxContext, chats: readonly dto.Chat[]): VamuxContext {
  const patches = chats.map((chat) => [chat.chatId, chatPatch(chat)] as const);
  const notices = chats.flatMap(({ group }) => [
    group.groupLatestAnnouncement,
    group.groupLatestJoinRequest,
  ]);
  const noticePatches = notices.map((msg) => [msg.msgId, UiMsgPatch.fromMsg(msg)] as const);

  // Users come first: a private chat is noted at its peer.
  let next = usersApply(state, usersInside(chats));
  next = chatUpsertMany(next, patches, create);
  next = msgUpsertMany(next, noticePatches, create);
  next = msgsApply(
    next,
    chats.map(({ chatLatestMsg }) => chatLatestMsg.msg),
  );
  next = unreadCountsTake(
    next,
    chats.filter((chat) => dto.isSet(chat, "chatUnread") && !isCounted(state, chat)),
  );

  const joined = chats.filter((chat) => dto.isSet(chat, "chatUserBase"));
  const byChat = new Map(joined.map(({ chatId, chatUserBase }) => [chatId, { chatUserBase }]));
  next = userUpsert(next, state.profile.userId, { byChat });
  return chatListTabsRefresh(next, byChat.keys());
}

/** Who wrote last in each chat, and with whom the private ones are. */
export function usersInside(chats: readonly dto.Chat[]): dto.User[] {
  return chats.flatMap((chat) => [chat.chatLatestMsg.sender, chat.private.user]);
}

function chatPatch(chat: dto.Chat): UiChatPatch {
  const { chatUnread: _, ...patch } = UiChatPatch.fromChat(chat);
  return patch;
}

/**
 * Pushes keep the unread count of a known chat, and this record may be older than they are. A chat
 * that only a push has told of so far still lacks its true count.
 */
function isCounted(state: VamuxContext, { chatId }: dto.Chat): boolean {
  const stored = getChat(state, chatId);
  return stored?.chatBase !== undefined && stored.chatUnread !== undefined;
}

/** Takes the server's counts, with what pushes have counted since. Early ones still count in their turn. */
function unreadCountsTake(state: VamuxContext, chats: readonly dto.Chat[]): VamuxContext {
  const patches = chats.map(({ chatId, chatUnread, chatLatestMsg }) => {
    const { chatSeqId } = chatLatestMsg.msg.msgBase;
    const { pushedSeqId = 0n } = getChat(state, chatId) ?? {};
    const since = unreadBetween(state, chatId, chatSeqId, pushedSeqId);
    const counts = {
      chatUnreadCount: chatUnread.chatUnreadCount + since.count,
      chatUnreadMentionCount: chatUnread.chatUnreadMentionCount + since.mentions,
    };
    return [
      chatId,
      {
        chatUnread: since.count > 0n ? dto.change(chatUnread, counts) : chatUnread,
        ...(chatSeqId > pushedSeqId && { pushedSeqId: chatSeqId }),
      },
    ] as const;
  });
  return chatUpsertMany(state, patches);
}

export function usersApply(state: VamuxContext, users: readonly dto.User[]): VamuxContext {
  const patches = users.map((user) => [user.userId, UiUserPatch.fromUser(user)] as const);
  const departments = users
    .filter((user) => dto.isSet(user, "departmentBase"))
    .map(({ userBase, departmentBase }) => [userBase.departmentId, { departmentBase }] as const);
  const orgs = users
    .filter((user) => dto.isSet(user, "orgBase"))
    .map(({ userBase, orgBase }) => [userBase.orgId, { orgBase }] as const);

  let next = userUpsertMany(state, patches, create);
  next = departmentUpsertMany(next, departments, create);
  return orgUpsertMany(next, orgs, create);
}

export function departmentsApply(
  state: VamuxContext,
  departments: readonly dto.Department[],
): VamuxContext {
  const patches = departments.map(
    (department) =>
      [department.departmentId, UiDepartmentPatch.fromDepartment(department)] as const,
  );
  const orgs = departments
    .filter((department) => dto.isSet(department, "orgBase"))
    .map(({ departmentBase, orgBase }) => [departmentBase.orgId, { orgBase }] as const);

  return orgUpsertMany(departmentUpsertMany(state, patches, create), orgs, create);
}
