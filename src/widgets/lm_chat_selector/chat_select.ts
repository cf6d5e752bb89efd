import { nav } from "~/base/nav";
import { translator } from "~/base/text";
import type * as dto from "~/dto";
import type { ChatSelectorItem, ChatSelectorType } from "~/widgets/item_cell/item";

const t = translator("common.sharing_intent");

/** What is offered as long as nothing is searched for. */
export type ChatSelectorSource =
  /** Recent chats. */
  | "recent"
  /** The ways to recent chats, to everybody by department, and to the groups that I manage. */
  | "contacts"
  /** The members of a chat, and after them others who can be mentioned in it. */
  | { readonly mentionIn: string; readonly mentionAllAllowed: boolean }
  /** The members of a group, all of them or those with one of these roles. */
  | { readonly membersOf: string; readonly groupRoleList?: readonly dto.GroupRole[] };

export interface ChatSelectorOptions {
  readonly from: ChatSelectorSource;
  readonly types: readonly ChatSelectorType[];
  readonly title?: string;
  /** Several are chosen from the start. Otherwise a tap is the choice, unless the member wants several. */
  readonly multiple?: boolean;
  /** How many may be chosen at most; 0 for any number. With 1 there is no choosing of several. */
  readonly maxCount?: number;
  readonly selected?: readonly ChatSelectorItem[];
  /** These show as chosen and stay so. Only those in `selected` too are part of the choice. */
  readonly fixed?: readonly ChatSelectorItem[];
  /** Says that there is nobody to choose. */
  readonly emptyText?: string;
  /** Says that nobody has been chosen yet. */
  readonly selectedEmptyText?: string;

  /** The chat whose members can't be chosen: they are inside. */
  readonly checkInside?: string;
  /** Only groups that I manage can be chosen. */
  readonly requireManager?: boolean;
  /** People who refuse to work with me can't be chosen; a tap says `noPermissionText`. */
  readonly checkCollaboration?: boolean;
  readonly noPermissionText?: string;
  /** People without the right to meetings can't be chosen. */
  readonly checkRtc?: boolean;

  /**
   * Does what the chosen were chosen for, and gives those for whom that is still to be done: they stay
   * chosen. With none left the selector closes.
   */
  readonly onConfirm?: (
    chosen: readonly ChatSelectorItem[],
  ) => Promise<readonly ChatSelectorItem[]>;
}

/**
 * Lets the member choose chats, people or departments. Gives them in the order in which they were chosen,
 * or nothing when the member left.
 */
export function chatSelect(
  options: ChatSelectorOptions,
): Promise<readonly ChatSelectorItem[] | undefined> {
  return nav.push("/common/chat_selector", options).result;
}

/** For whatever goes to chats: the recent ones, and people who accept messages from me. */
export function recipientOptions(): ChatSelectorOptions {
  return {
    from: "recent",
    types: ["GROUP", "USER"],
    emptyText: t("select_chat_empty", "未找到满足条件的聊天"),
    selectedEmptyText: t("select_at_least_one_chat", "请至少选择一个聊天"),
    checkCollaboration: true,
    noPermissionText: t("no_msg_permission", "对方设置了权限，您不能向对方发送消息"),
  };
}
