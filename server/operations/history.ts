/*
 * Keeps two short lists for each member, of searches and of share targets, with the latest entries
 * first. Every change goes through remember, which renews the version that both lists share.
 */
import * as dto from "~/dto";
import type { Operations } from "../operation";
import type { Member } from "../world/member";
import type { World } from "../world/world";

/** What the member looked for, and to whom he passed things on. */
export const historyOperations = {
  userHistoryInfoGet: ({ me }) => ({ userHistoryInfo: me.history }),

  userSearchHistoryAdd({ world, me }, { search }) {
    // A repeated search moves to the front instead of being listed twice, and only the latest 20
    // stay.
    const others = me.history.searchList.filter((other) => other !== search);
    return remember(world, me, { searchList: [search, ...others].slice(0, 20) });
  },

  userSearchHistoryClear: ({ world, me }) => remember(world, me, { searchList: [] }),

  userShareHistoryAdd({ world, me }, { shareItemList }) {
    // Old entries give way to new ones with the same id: sharing to [c, d] after [a, c] gives [c,
    // d, a].
    const isNew = ({ id }: dto.UserShareItem) => !shareItemList.some((item) => item.id === id);
    const others = me.history.shareItemList.filter(isNew);
    return remember(world, me, { shareItemList: [...shareItemList, ...others].slice(0, 20) });
  },
} satisfies Operations;

function remember(world: World, me: Member, changes: Partial<dto.UserHistoryInfo>) {
  const userHistoryInfoVersion = world.newVersion();
  me.history = dto.change(me.history, { ...changes, userHistoryInfoVersion });
  return {};
}
