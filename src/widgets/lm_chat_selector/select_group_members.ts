import type * as dto from "~/dto";
import { type ChatSelectorOptions, chatSelect } from "./chat_select";

interface GroupMemberSelectOptions
  extends Pick<ChatSelectorOptions, "title" | "multiple" | "maxCount" | "emptyText"> {
  readonly chatId: string;
  /** Only members with one of these roles. */
  readonly groupRoleList?: readonly dto.GroupRole[];
  /** User ids. */
  readonly selected?: readonly string[];
}

/**
 * Lets the member choose others of a group. `onConfirm` gets their user ids, and gives whether what they
 * were chosen for is done. Else they stay chosen.
 */
export async function selectGroupMembers(
  { chatId, groupRoleList, selected = [], ...options }: GroupMemberSelectOptions,
  onConfirm: (userIds: readonly string[]) => Promise<boolean>,
): Promise<void> {
  await chatSelect({
    ...options,
    from: { membersOf: chatId, groupRoleList },
    types: ["USER"],
    selected: selected.map((id) => ({ type: "USER", id })),
    onConfirm: async (chosen) => ((await onConfirm(chosen.map(({ id }) => id))) ? [] : chosen),
  });
}
