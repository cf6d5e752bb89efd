/*
 * Searches people from within a chat, either among its members with filters or as candidates for a
 * mention. Both operations start from the caller's own membership, narrow a list of members, pass
 * it to searchMembers and turn the matches into what the caller may see of them.
 */
import type { Operations } from "../operation";
import { membersOf } from "../world/chat";
import { allMembers } from "../world/department";
import { type Member, userSeenBy } from "../world/member";
import { sliceOf } from "../world/paging";
import { isBanned, roleOf } from "../world/rights";
import { searchMembers } from "../world/search";

export const chatMemberOperations = {
  chatUserSearch({ world, me }, request) {
    const { chatId, search, groupRoleList, onlyBanned, onlyExternalDepartment } = request;
    const { chat } = world.membership(me, chatId);
    const { groupDepartmentId } = chat.base.groupBase;
    // A group that belongs to no department is measured against the caller's own.
    const department = world.departments.get(groupDepartmentId) ?? me.department;
    // The set stays empty when the filter is off or no department is found, and then it excludes
    // nobody.
    const insiders = new Set(onlyExternalDepartment && department ? allMembers(department) : []);
    // An empty role list stands for all roles. Ordering by the number of the role works because
    // the owner's is the lowest.
    const wanted = [...chat.members.values()]
      .filter((membership) => !groupRoleList.length || groupRoleList.includes(roleOf(membership)))
      .filter((membership) => !onlyBanned || isBanned(membership, world.nowMs()))
      .filter(({ member }) => !insiders.has(member))
      // The owner first, then the administrators.
      .sort((a, b) => roleOf(a) - roleOf(b))
      .map((membership) => membership.member);
    // Paging comes after the search, so skip and limit count matches and not members.
    const { items, paging } = sliceOf(searchMembers(wanted, search), request);
    const resultList = items.map(({ user, highlightText }) => ({
      user: userSeenBy(user, me, [chatId]),
      highlightText,
    }));
    return { resultList, ...paging };
  },

  /** Whom to mention: members of the chat, and with a search text also others. */
  chatUserMentionSearch({ world, me }, { chatId, search }) {
    const { chat } = world.membership(me, chatId);
    // The limit holds for each list by itself: 60 matches inside and 70 outside give 50 and 50.
    const results = (members: readonly Member[]) =>
      searchMembers(members, search)
        .slice(0, 50)
        .map(({ user, highlightText }) => ({
          user: userSeenBy(user, me, [chatId]),
          highlightText,
        }));
    // Without a search text this would offer everybody in the world, so it stays empty.
    const outside = search
      ? [...world.members.values()].filter(({ id }) => !chat.members.has(id))
      : [];
    return {
      innerUserList: results(membersOf(chat).filter((member) => member !== me)),
      outerUserList: results(outside),
      hasMore: false,
    };
  },
} satisfies Operations;
