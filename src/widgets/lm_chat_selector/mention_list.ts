import type { MentionCandidate } from "~/actions/messages/mention_search";

/** A row of the people to choose from. */
export type MentionListItem =
  | { readonly type: "MENTION_ALL" | "INNER_TITLE" | "INNER_EMPTY" | "OUTER_TITLE" }
  | (MentionCandidate & { readonly type: "AT_USER" });

/** Members of the chat come first. Others may be mentioned too, but won't get the message. */
export function mentionListBuild(
  people: readonly MentionCandidate[],
  { withAll }: { withAll: boolean },
): MentionListItem[] {
  const rowsOf = (isInChat: boolean) =>
    people
      .filter((person) => person.isInChat === isInChat)
      .map((person) => ({ type: "AT_USER", ...person }) as const);
  const [inner, outer] = [rowsOf(true), rowsOf(false)];
  const rows: MentionListItem[] = withAll ? [{ type: "MENTION_ALL" }] : [];
  if (people.length > 0) rows.push({ type: "INNER_TITLE" }, ...inner);
  if (outer.length > 0) {
    if (inner.length === 0) rows.push({ type: "INNER_EMPTY" });
    rows.push({ type: "OUTER_TITLE" }, ...outer);
  }
  return rows;
}

export function mentionListKey(row: MentionListItem): string {
  return row.type === "AT_USER" ? row.found.user.userId : row.type;
}
