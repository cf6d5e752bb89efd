/*
 * Gives the caller's chats in order of activity, and keeps two things for his clients: a snapshot
 * of the list they showed last and his custom chat groups. The snapshot is overwritten without a
 * check, whereas the custom groups can only be changed by a client that holds their current
 * version. State lives on the member, and listedChats supplies the order for both the paged list
 * and the first snapshot.
 */
import * as dto from "~/dto";
import type { Operations } from "../operation";
import { chatSeenBy, isPrivate, type Membership } from "../world/chat";
import type { Member } from "../world/member";
import { latestMsg } from "../world/msg";
import { sliceOf } from "../world/paging";
import { checkVersion } from "../world/version";

export const chatListOperations = {
  chatListGet({ me }, page) {
    const { items, paging } = sliceOf(listedChats(me), page);
    return { chatIdList: items.map(({ chat }) => chat.id), ...paging };
  },

  /** What the client showed last, or the latest chats before it ever told. */
  chatListSnapshotGet({ me }) {
    const { version, chatIds } = me.chatSnapshot;
    // An empty list that was stored is still a snapshot and stays empty; only a missing one falls
    // back to the 50 latest. Ids of chats that the member is no longer in drop out.
    const memberships = chatIds
      ? chatIds.flatMap((id) => me.chats.get(id) ?? [])
      : listedChats(me).slice(0, 50);
    return { chatListSnapshotVersion: version, chatList: memberships.map(chatSeenBy) };
  },

  chatListSnapshotUpdate({ world, me }, { chatIdList }) {
    me.chatSnapshot = { version: world.newVersion(), chatIds: chatIdList };
    return { chatListSnapshotVersion: me.chatSnapshot.version };
  },

  chatCustomGroupInfoGet({ me }, { chatCustomGroupInfoVersion }) {
    // Versions are compared for being different, not newer; a client that is up to date gets
    // undefined and keeps its copy.
    const isNews = me.chatGroups.chatCustomGroupInfoVersion !== chatCustomGroupInfoVersion;
    return { chatCustomGroupInfo: isNews ? me.chatGroups : undefined };
  },

  chatCustomGroupInfoUpdate({ world, me }, { chatCustomGroupInfo }) {
    const held = chatCustomGroupInfo.chatCustomGroupInfoVersion;
    checkVersion(held, me.chatGroups.chatCustomGroupInfoVersion);
    const version = { chatCustomGroupInfoVersion: world.newVersion() };
    me.chatGroups = dto.change(chatCustomGroupInfo, version);
    // Only the version is sent, so a client that holds another one has to fetch the groups.
    world.notify([me], { case: "chatCustomGroupInfoUpdateNotify", value: version });
    return version;
  },
} satisfies Operations;

/** The latest first. A private chat is listed once something was said in it. */
function listedChats(me: Member): Membership[] {
  // The time is worked out once for each chat before sorting, not in each comparison.
  return [...me.chats.values()]
    .filter(({ chat }) => !isPrivate(chat) || chat.msgs.length > 0)
    .map((membership) => ({ membership, at: activeAt(membership) }))
    .sort((a, b) => b.at - a.at)
    .map(({ membership }) => membership);
}

function activeAt(membership: Membership): number {
  const { moveToTopAt, chatUserJoinedAt } = membership.info;
  // A group without messages counts from when the member joined. Joined at 3000 and never moved
  // gives 3000; a last message at 5000 and a move to the top at 7000 give 7000.
  const saidAt = latestMsg(membership)?.base.msgCreatedAt ?? chatUserJoinedAt;
  return Math.max(Number(saidAt), Number(moveToTopAt));
}
