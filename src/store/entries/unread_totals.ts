/** Running unread totals over all chats, kept by every change of a chat. */
import type { Map as ImmutableMap } from "immutable";
import * as dto from "~/dto";
import type { UiChat, VamuxContextChat } from "~/store/records";

/**
 * Replaces the chats of the slice. `chatIds` names all that were added, changed or removed: their old
 * share leaves the totals and their new one comes in.
 */
export function chatsReplace(
  slice: VamuxContextChat,
  byId: ImmutableMap<string, UiChat>,
  chatIds: Iterable<string>,
): VamuxContextChat {
  const change = new UnreadChange();
  // An id must come once: given twice, a chat that goes from 2 to 5 unread would add 6 instead of
  // 3.
  for (const chatId of chatIds) {
    const before = slice.byId.get(chatId);
    const after = byId.get(chatId);
    // Compares by identity. A copy with equal values goes on to the sums, where its two shares
    // cancel out.
    if (sameShare(before, after)) continue;
    // The old share is taken with the old settings. When a chat with 5 unread is muted, 5 leave
    // the plain count and 5 enter the muted one.
    change.add(before, -1n);
    change.add(after, 1n);
  }
  return change.appliedTo(slice).with({ byId });
}

function sameShare(before: UiChat | undefined, after: UiChat | undefined): boolean {
  return (
    before?.chatUnread === after?.chatUnread &&
    before?.chatUserInfo === after?.chatUserInfo &&
    before?.belongToGroupIdList === after?.belongToGroupIdList
  );
}

/**
 * Collects signed differences over many chats, then adds them to the slice's totals in one step,
 * so the chats that didn't change are never counted again.
 */
class UnreadChange {
  private count = 0n;
  private mentions = 0n;
  private mutedCount = 0n;
  private mutedMentions = 0n;
  private readonly groups = new Map<string, bigint>();

  /** Folded chats count nowhere, muted ones apart and in no custom group. */
  add(chat: UiChat | undefined, sign: 1n | -1n): void {
    // An added chat has no `before` and a removed one no `after`; the absent side adds nothing.
    if (!chat?.chatUnread || chat.chatUserInfo?.isMinimize) return;
    const count = sign * chat.chatUnread.chatUnreadCount;
    const mentions = sign * chat.chatUnread.chatUnreadMentionCount;
    if (chat.chatUserInfo?.isMuteNotification) {
      this.mutedCount += count;
      this.mutedMentions += mentions;
      return;
    }
    this.count += count;
    this.mentions += mentions;
    for (const groupId of chat.belongToGroupIdList ?? []) {
      // A chat may belong to several custom groups and counts in full in each. When it leaves one,
      // the old list subtracts its count there and the new list no longer adds it.
      this.groups.set(groupId, (this.groups.get(groupId) ?? 0n) + count);
    }
  }

  appliedTo(slice: VamuxContextChat): VamuxContextChat {
    const total = slice.totalUnread;
    // Sums that cancel out, such as one chat up by 2 and another down by 2, keep the same total
    // object.
    const isSame = !this.count && !this.mentions && !this.mutedCount && !this.mutedMentions;
    return slice.with({
      totalUnread: isSame
        ? total
        : dto.make(dto.ChatTotalUnreadSchema, {
            chatTotalUnreadCount: total.chatTotalUnreadCount + this.count,
            chatTotalUnreadMentionCount: total.chatTotalUnreadMentionCount + this.mentions,
            chatTotalUnreadMuteCount: total.chatTotalUnreadMuteCount + this.mutedCount,
            chatTotalUnreadMentionMuteCount:
              total.chatTotalUnreadMentionMuteCount + this.mutedMentions,
          }),
      chatCustomGroupTotalUnread: slice.chatCustomGroupTotalUnread.withMutations((totals) => {
        for (const [groupId, count] of this.groups) {
          // A group without a total starts from 0. One whose count falls to 0 keeps its entry.
          totals.update(groupId, 0n, (before) => before + count);
        }
      }),
    });
  }
}
