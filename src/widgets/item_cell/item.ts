export type ChatSelectorType = "USER" | "GROUP" | "DEPARTMENT" | "MENTION_ALL_USER";

/** Someone or something to choose. A private chat is chosen as the other one in it. */
export interface ChatSelectorItem {
  readonly type: ChatSelectorType;
  /** Of the user, the chat or the department, whose records are in the store. */
  readonly id: string;
  /** For mentions: the user is a member of the chat. */
  readonly isInChat?: boolean;
}

export const itemKey = ({ type, id }: ChatSelectorItem) => `${type}:${id}`;

export function hasItem(items: readonly ChatSelectorItem[] | undefined, item: ChatSelectorItem) {
  return items?.some((each) => itemKey(each) === itemKey(item)) ?? false;
}

export function idsOfType(items: readonly ChatSelectorItem[], type: ChatSelectorType): string[] {
  return items.flatMap((item) => (item.type === type ? item.id : []));
}
