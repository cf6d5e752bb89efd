/*
 * Offers three buttons that open the chat selector with different options and show the chosen ids,
 * or "nobody", in a toast. Loading the module first fills the store with made-up groups and
 * registers a reducer that answers searches from the same groups.
 */
import { DirectorySearchAction } from "~/actions/directory/directory_search";
import { delayMs } from "~/base/delay";
import { showInfoToast } from "~/base/toast";
import * as dto from "~/dto";
import { button, row } from "~/gallery/arrange";
import { longName } from "~/gallery/people";
import { messagePageChange } from "~/store/entries/message_page";
import { chatsApply } from "~/store/server_records";
import { registerReducer, updateState } from "~/store/store";
import { type ChatSelectorOptions, chatSelect } from "./chat_select";

const { GroupRole } = dto;
/**
 * The index varies the cases: every fifth group, from 0 on, has a long name, and every third has
 * the role of a plain member instead of the owner. Group 15 is both, with a count of 7500 members.
 */
const groups = Array.from({ length: 40 }, (_, index) =>
  dto.make(dto.ChatSchema, {
    chatId: `group ${index}`,
    chatBase: {
      chatBaseVersion: 1n,
      chatType: dto.ChatType.GROUP,
      groupBase: { groupName: index % 5 ? `小组 ${index}` : `${index} ${longName}` },
    },
    chatUserBase: {
      chatUserBaseVersion: 1n,
      groupUserBase: { groupRole: index % 3 ? GroupRole.OWNER : GroupRole.MEMBER },
    },
    chatUserInfo: { chatUserInfoVersion: 1n, moveToTopAt: BigInt(100 - index) },
    group: { groupMemberCount: BigInt(index * 500) },
  }),
);
// The flag is needed too, as the recent list shows no rows until the chat list counts as loaded.
updateState((state) => messagePageChange(chatsApply(state, groups), { chatListLoaded: true }));

registerReducer(DirectorySearchAction, async ({ search }) => {
  await delayMs(500);
  const items = groups
    .filter(({ chatBase }) => chatBase.groupBase.groupName.includes(search))
    .map((chat) => {
      const text = chat.chatBase.groupBase.groupName;
      // In "小组 12" the search "12" is found at 3, so the mark begins at 3 and has length 2.
      const begin = BigInt(text.indexOf(search));
      const highlightText = { text, positionList: [{ begin, length: BigInt(search.length) }] };
      return dto.make(dto.GlobalNoneMsgSearchResp_ResultSchema, {
        resultType: dto.GlobalSearchType.SEARCH_GROUP,
        group: { chat, highlightText, includeMemberHighlightTextList: [highlightText] },
      });
    });
  return { items, hasMore: false };
});

const open = (label: string, options: Partial<ChatSelectorOptions>) =>
  button(label, async () => {
    const chosen = await chatSelect({ from: "recent", types: ["GROUP", "USER"], ...options });
    showInfoToast(chosen?.map(({ id }) => id).join("\n") ?? "nobody");
  });

export const piece = row(
  open("one or several", { selectedEmptyText: "请至少选择一个聊天" }),
  open("three at most", {
    title: longName,
    multiple: true,
    maxCount: 3,
    selected: [{ type: "GROUP", id: "group 1" }],
    fixed: [{ type: "GROUP", id: "group 2" }],
    requireManager: true,
  }),
  open("several, and it fails", {
    multiple: true,
    // Takes two seconds, so that the waiting can be seen, and then returns all but the first: of
    // three chosen, the last two.
    onConfirm: async (chosen) => {
      await delayMs(2000);
      return chosen.slice(1);
    },
  }),
);
