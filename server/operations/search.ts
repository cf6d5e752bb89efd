/*
 * Searches users, groups, departments and messages in memory, and lists the days on which a chat
 * has messages. Each search narrows its candidates to what the caller may find, matches the text,
 * and cuts out a page last, so skip and limit count matches and not candidates. The highlighted
 * text doubles as the test: where it is empty, there was no match. Groups go through the same two
 * helpers in both searches that return them.
 */
import * as dto from "~/dto";
import type { Operations } from "../operation";
import { type Chat, chatSeenBy, groupFromOutside, isPrivate, membersOf } from "../world/chat";
import { departmentRecord } from "../world/department";
import { type Member, userSeenBy } from "../world/member";
import { type ChatMsg, isVisible, msgSeenBy, textOf } from "../world/msg";
import { wordsOf } from "../world/msg_words";
import { sliceOf } from "../world/paging";
import { roleOf } from "../world/rights";
import { highlight, searchMembers } from "../world/search";
import type { World } from "../world/world";

const { SEARCH_USER, SEARCH_DEPARTMENT, SEARCH_GROUP } = dto.GlobalSearchType;

export const searchOperations = {
  userSearch({ world, me }, { search, skip, limit }) {
    const found = searchMembers([...world.members.values()], search);
    const { items, paging } = sliceOf(found, { skip, limit });
    const resultList = items.map(({ user, highlightText }) => ({
      user: userSeenBy(user, me),
      highlightText,
    }));
    return { resultList, ...paging };
  },

  groupSearch({ world, me }, request) {
    const { search, includeMemberIdList, groupType, skip, limit } = request;
    // Indexed by the number roleOf returns, so the order here must follow that numbering.
    const roles = [request.isOwner, request.isManager, request.isMemberOnly];
    const groups = visibleGroups(world, me).filter((chat) => {
      const mine = me.chats.get(chat.id);
      // With no flag set, roles do not matter. As soon as one is set, groups the caller is not in
      // drop out, as he has no role there.
      if (roles.includes(true) && !(mine && roles[roleOf(mine)])) return false;
      // All the listed members must be in the group; an empty list lets each group pass.
      if (!includeMemberIdList.every((id) => chat.members.has(id))) return false;
      if (!dto.isSet(request, "groupType")) return true;
      // External means that at least one member belongs to another organisation than the caller.
      const isExternal = membersOf(chat).some(({ base }) => base.orgId !== me.base.orgId);
      // This only adds groups. A joined external group still counts as public or private below
      // when externalGroup is not asked for.
      if (groupType.externalGroup && mine && isExternal) return true;
      const { groupIsPublic } = chat.base.groupBase;
      // Groups not joined are public ones by now, as visibleGroups lets no others through.
      if (!mine) return groupType.unjoinedPublicGroup;
      return groupIsPublic ? groupType.joinedPublicGroup : groupType.privateGroup;
    });
    const { items, paging } = sliceOf(groupResults(groups, me, search), { skip, limit });
    return { resultList: items, ...paging };
  },

  globalNoneMsgSearch({ world, me }, { search, searchTypeList, chatId, skip, limit }) {
    // An empty list of types asks for all of them.
    const wants = (type: dto.GlobalSearchType) =>
      !searchTypeList.length || searchTypeList.includes(type);
    const users = wants(SEARCH_USER) ? searchMembers([...world.members.values()], search) : [];
    const departments = wants(SEARCH_DEPARTMENT) ? [...world.departments.values()] : [];
    const groups = wants(SEARCH_GROUP) ? visibleGroups(world, me) : [];
    // One list in a fixed order, paged as a whole, so a page can span kinds. With 3 users and 2
    // departments, skip 2 and limit 2 give the third user and the first department.
    const results = [
      ...users.map(({ user, highlightText }) => ({
        resultType: SEARCH_USER,
        user: { user: userSeenBy(user, me, chatId ? [chatId] : []), highlightText },
      })),
      ...departments.flatMap((department) => {
        const highlightText = highlight(department.base.departmentName, search);
        if (!highlightText) return [];
        const found = { department: departmentRecord(department), highlightText };
        return [{ resultType: SEARCH_DEPARTMENT, department: found }];
      }),
      ...groupResults(groups, me, search).map((group) => ({ resultType: SEARCH_GROUP, group })),
    ];
    const { items, paging } = sliceOf(results, { skip, limit });
    return { resultList: items, ...paging };
  },

  /** The newest first. */
  msgSearch({ world, me }, request) {
    const { search, chatIdList, excludeChatIdList, skip, limit } = request;
    // Starts from the caller's own chats, so nothing from elsewhere can be found. Visibility and
    // the cheaper conditions go first, and only what is left has its words searched. For the
    // order, the times are subtracted as bigints and only the difference becomes a number, as sort
    // needs one.
    const results = [...me.chats.values()]
      .filter(({ chat }) => !chatIdList.length || chatIdList.includes(chat.id))
      .filter(({ chat }) => !excludeChatIdList.includes(chat.id))
      .flatMap((membership) =>
        membership.chat.msgs
          .filter((msg) => isVisible(msg, membership) && matches(msg, request))
          .map((msg) => ({ msg, highlightText: highlight(wordsOf(world, msg), search) })),
      )
      .filter(({ highlightText }) => highlightText)
      .reverse() // of those of one moment the last comes first too
      .sort((a, b) => Number(b.msg.base.msgCreatedAt - a.msg.base.msgCreatedAt));
    const { items, paging } = sliceOf(results, { skip, limit });
    const resultList = items.map(({ msg, highlightText }) => ({
      msg: msgSeenBy(msg, me),
      chatId: msg.chat.id,
      highlightText,
      includeSearchKeywordList: search ? [search] : [],
    }));
    return { resultList, ...paging };
  },

  /** The days of the year up to `dateEnd` on which something was said, as the caller's clock counts them. */
  chatHistoryDateGet({ world, me }, { chatId, dateEnd, offsetInMinute }) {
    const membership = world.membership(me, chatId);
    // The first visible message of each day, in the order of the chat. Later ones of the same day
    // do not replace it.
    const firstSeqIds = new Map<string, bigint>();
    for (const msg of membership.chat.msgs) {
      if (!isVisible(msg, membership)) continue;
      // The offset is UTC minus local time in minutes, as getTimezoneOffset gives it. At UTC+8 it
      // is -480, so 20:00 UTC becomes 04:00 of the next day. The shifted time is then read as if
      // it were UTC, which yields the caller's date.
      const there = new Date(Number(msg.base.msgCreatedAt) - Number(offsetInMinute) * 60_000);
      const date = there.toISOString().slice(0, 10).replaceAll("-", "");
      if (!firstSeqIds.has(date)) firstSeqIds.set(date, msg.base.chatSeqId);
    }
    // Dates are eight digits, year first, so taking off 10000 lowers the year by one and keeps
    // month and day. Strings of that form also compare in order of time.
    const yearBefore = String(Number(dateEnd) - 10000);
    // The day exactly one year earlier is outside the window and dateEnd is inside; hasMore looks
    // for days at or before the former.
    const dates = [...firstSeqIds].filter(([date]) => date > yearBefore && date <= dateEnd);
    return {
      dateList: dates.map(([date, firstChatSeqId]) => ({ date, firstChatSeqId })),
      hasMore: [...firstSeqIds.keys()].some((date) => date <= yearBefore),
    };
  },
} satisfies Operations;

/** Own groups, and those that are open to all. */
function visibleGroups(world: World, me: Member): Chat[] {
  return [...world.chats.values()].filter(
    (chat) => !isPrivate(chat) && (me.chats.has(chat.id) || chat.base.groupBase.groupIsPublic),
  );
}

/** Groups by their names, or by those of their members. */
function groupResults(groups: readonly Chat[], me: Member, search: string) {
  return groups.flatMap((chat) => {
    const mine = me.chats.get(chat.id);
    const highlightText = highlight(chat.base.groupBase.groupName, search);
    // Members are searched only in groups the caller is in, so a public group is found from
    // outside by its name alone.
    const members = mine && search ? searchMembers(membersOf(chat), search) : [];
    // Either match is enough. A group found through its members has no highlighted name, and at
    // most three of those members are listed.
    if (!highlightText && !members.length) return [];
    return [
      {
        chat: mine ? chatSeenBy(mine) : groupFromOutside(chat),
        highlightText,
        includeMemberHighlightTextList: members.slice(0, 3).map((member) => member.highlightText),
      },
    ];
  });
}

/**
 * Conditions are joined by and, and an empty list or an unset end sets no limit. Both ends of the
 * time span are included. With isPin off, pinned messages are still found along with the rest.
 */
function matches(msg: ChatMsg, wanted: dto.MsgSearchReq): boolean {
  const { id, chat, base, pin } = msg;
  const { msgTypeList, chatTypeList, senderIdList, excludeMsgIdList } = wanted;
  const { msgCreatedAtBegin, msgCreatedAtEnd, isPin, onlyImageOrVideo } = wanted;
  return (
    !isNotice(base.msgType) &&
    base.msgStatus !== dto.MsgStatus.RECALLED &&
    (!msgTypeList.length || msgTypeList.includes(base.msgType)) &&
    (!chatTypeList.length || chatTypeList.includes(chat.base.chatType)) &&
    (!senderIdList.length || senderIdList.includes(base.senderId)) &&
    (!isPin || pin?.isPin === true) &&
    (!onlyImageOrVideo || hasPicture(msg)) &&
    base.msgCreatedAt >= msgCreatedAtBegin &&
    (!msgCreatedAtEnd || base.msgCreatedAt <= msgCreatedAtEnd) &&
    !excludeMsgIdList.includes(id)
  );
}

/** What the system says itself, from a new name of the group on. */
function isNotice(type: dto.MsgType): boolean {
  // This depends on the enum keeping its notices together: a type numbered between these two
  // counts as one and is never found.
  return type >= dto.MsgType.CHAT_UPDATE_NOTIFY && type <= dto.MsgType.GROUP_MEMBER_BAN_NOTIFY;
}

/** Texts may have pictures between their words. */
function hasPicture({ base, content }: ChatMsg): boolean {
  const isPicture = base.msgType === dto.MsgType.IMAGE || base.msgType === dto.MsgType.VIDEO;
  // Where the content is no text there are no attachments to look at, and the type alone decides.
  const { attachmentList = [] } = textOf(content) ?? {};
  const { IMAGE } = dto.MsgTextAttachmentType;
  return isPicture || attachmentList.some(({ attachmentType }) => attachmentType === IMAGE);
}
