import { Fragment } from "react";
import { DirectorySearchAction } from "~/actions/directory/directory_search";
import { HighlightSpans } from "~/common/HighlightTextView";
import { usePagedLoader } from "~/common/usePagedLoader";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { PagedList } from "~/widgets/PagedList";
import type { ChatSelectorCellProps } from "./ChatSelectorCell";
import { ChatSelectorRow } from "./ChatSelectorRow";
import { itemKey } from "./chat_select";
import { useChatSelector } from "./chat_selector_controller";

const { SEARCH_USER, SEARCH_DEPARTMENT, SEARCH_GROUP } = dto.GlobalSearchType;

/** Whom and what the server finds. Of answers that overtake each other the last text's counts. */
export function ChatSelectorSearchResults({ search }: { search: string }) {
  const { t } = useTranslation("widgets.lm_chat_selector");
  const { types, checkInside, emptyText } = useChatSelector().options;
  const results = usePagedLoader(
    {
      load: search
        ? () =>
            new DirectorySearchAction({
              search,
              searchTypeList: [
                ...(types.includes("USER") ? [SEARCH_USER] : []),
                ...(types.includes("DEPARTMENT") ? [SEARCH_DEPARTMENT] : []),
                ...(types.includes("GROUP") ? [SEARCH_GROUP] : []),
              ],
              chatId: checkInside,
            })
        : undefined,
      keyOf: (result) => itemKey(cellOf(result).item),
      typingPauseMs: 0,
    },
    [search],
  );
  return (
    <PagedList list={results} emptyText={emptyText || t("emptyResult", "未找到满足搜索条件的结果")}>
      {(result) => <ChatSelectorRow {...cellOf(result)} />}
    </PagedList>
  );
}

function cellOf(result: dto.GlobalNoneMsgSearchResp_Result): ChatSelectorCellProps {
  switch (result.resultType) {
    case SEARCH_DEPARTMENT: {
      const { department, highlightText } = result.department;
      return {
        item: { type: "DEPARTMENT", id: department.departmentId },
        highlight: highlightText,
      };
    }
    case SEARCH_GROUP: {
      const { chat, highlightText, includeMemberHighlightTextList: members } = result.group;
      return {
        item: { type: "GROUP", id: chat.chatId },
        highlight: highlightText,
        detail: members.length > 0 ? <FoundMembers members={members} /> : undefined,
      };
    }
    default: {
      const { user, highlightText, highlightAdditionalText } = result.user;
      return {
        item: { type: "USER", id: user.userId },
        highlight: highlightText,
        detail: highlightAdditionalText.positionList.length ? (
          <HighlightSpans highlight={highlightAdditionalText} />
        ) : undefined,
      };
    }
  }
}

/** The group was found by the names of these. */
function FoundMembers({ members }: { members: readonly dto.HighlightText[] }) {
  const { t } = useTranslation("widgets.lm_chat_selector");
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
