import type * as dto from "~/dto";

/** A row of the people to choose from. */
export type MentionListItem =
  | { readonly type: "MENTION_ALL" | "INNER_TITLE" | "INNER_EMPTY" | "OUTER_TITLE" }
  | {
      readonly type: "AT_USER";
      readonly found: dto.ChatUserMentionSearchResp_Result;
      readonly isInChat: boolean;
    };

/** Members of the chat come first. Others may be mentioned too, but won't get the message. */
export function mentionListBuild(
  people: dto.ChatUserMentionSearchResp | undefined,
  { withAll }: { withAll: boolean },
): MentionListItem[] {
  if (!people) return [];
  const { innerUserList, outerUserList } = people;
  const rowsOf = (list: readonly dto.ChatUserMentionSearchResp_Result[], isInChat: boolean) =>
    list.map((found) => ({ type: "AT_USER", found, isInChat }) as const);
  const rows: MentionListItem[] = withAll ? [{ type: "MENTION_ALL" }] : [];
  if (innerUserList.length > 0 || outerUserList.length > 0) rows.push({ type: "INNER_TITLE" });
  if (innerUserList.length > 0) rows.push(...rowsOf(innerUserList, true));
  else if (outerUserList.length > 0) rows.push({ type: "INNER_EMPTY" });
  if (outerUserList.length > 0) rows.push({ type: "OUTER_TITLE" }, ...rowsOf(outerUserList, false));
  return rows;
}

export function mentionListKey(row: MentionListItem | undefined): string {
  if (row?.type !== "AT_USER") return row?.type ?? "";
  return row.found.user.userId;
}
