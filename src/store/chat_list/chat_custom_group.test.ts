/*
 * Applies two sets of groups one after the other and compares what chats 1, 2 and 3 then say of
 * their groups.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { getChat } from "~/store/entries/lookup";
import { VamuxContext } from "~/store/records";
import { chatCustomGroupInfoApply } from "./chat_custom_group";

const groups = (chatIdLists: Record<string, string[]>) =>
  dto.make(dto.ChatCustomGroupInfoSchema, {
    chatCustomGroupList: Object.entries(chatIdLists).map(([chatGroupId, chatIdList]) => ({
      chatGroupId,
      chatIdList,
    })),
  });

test("each chat knows its custom groups, in their order, and those it has left no more", () => {
  const before = chatCustomGroupInfoApply(new VamuxContext(), groups({ a: ["1", "2"], b: ["2"] }));
  // Chat 1 loses its only group, chat 2 goes from "a b" to "b", and chat 3, unknown until now,
  // gets "b c".
  const after = chatCustomGroupInfoApply(before, groups({ b: ["2", "3"], c: ["3"] }));
  const groupsOf = (state: VamuxContext) =>
    ["1", "2", "3"].map((id) => getChat(state, id)?.belongToGroupIdList?.join(" "));
  expect(groupsOf(before)).toEqual(["a", "a b", undefined]);
  expect(groupsOf(after)).toEqual([undefined, "b", "b c"]);
});
