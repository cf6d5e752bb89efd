/** What the server finds, with the matches marked. */
import { Fragment } from "react";
import { HighlightSpans } from "~/common/HighlightTextView";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import type { ItemCellProps } from "./ItemCell";

interface FoundUser {
  readonly user: dto.User;
  readonly highlightText: dto.HighlightText;
  /** By what else the server found them. */
  readonly highlightAdditionalText: dto.HighlightText;
}

interface FoundGroup {
  readonly chat: dto.Chat;
  readonly highlightText: dto.HighlightText;
  /**
   * The names of members that matched. Empty when the group was found without them.
   */
  readonly includeMemberHighlightTextList: readonly dto.HighlightText[];
}

/**
 * Gives ItemCell just the id, and the rest is looked up in the store there. When the additional
 * text has no marked positions, detail stays undefined, so that the cell falls back to the user's
 * department instead of an empty line.
 */
export function foundUserCell(found: FoundUser): ItemCellProps {
  const { user, highlightText, highlightAdditionalText } = found;
  return {
    item: { type: "USER", id: user.userId },
    highlight: highlightText,
    detail: highlightAdditionalText.positionList.length ? (
      <HighlightSpans highlight={highlightAdditionalText} />
    ) : undefined,
  };
}

/**
 * Without matching members there is no detail, and the line below stays empty, because itemFacts
 * has no department name for groups.
 */
export function foundGroupCell(found: FoundGroup): ItemCellProps {
  const { chat, highlightText, includeMemberHighlightTextList: members } = found;
  return {
    item: { type: "GROUP", id: chat.chatId },
    highlight: highlightText,
    detail: members.length > 0 ? <FoundMembers members={members} /> : undefined,
  };
}

/** The group was found by the names of these. */
function FoundMembers({ members }: { members: readonly dto.HighlightText[] }) {
  const { t } = useTranslation("widgets.item_cell");
  // Members A and B come out as "A,B" after the label: the comma precedes each one but the first.
  return (
    <>
      {t("common.include", "包含")}:{" "}
      {members.map((member, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two members may have the same name
        <Fragment key={index}>
          {index > 0 && ","}
          <HighlightSpans highlight={member} />
        </Fragment>
      ))}
    </>
  );
}
