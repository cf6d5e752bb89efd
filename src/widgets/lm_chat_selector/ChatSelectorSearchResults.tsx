/*
 * Searches the server for the kinds that may be chosen and shows the hits as rows of the selector.
 * `usePagedLoader` gets a new request when the search text changes and feeds the paged list.
 * `cellOf` turns a hit into the props of a row and also yields its key, so that both are about the
 * same item.
 */
import { DirectorySearchAction } from "~/actions/directory/directory_search";
import { usePagedLoader } from "~/common/usePagedLoader";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { foundGroupCell, foundUserCell } from "~/widgets/item_cell/found_cells";
import type { ItemCellProps } from "~/widgets/item_cell/ItemCell";
import { itemKey } from "~/widgets/item_cell/item";
import { PagedList } from "~/widgets/PagedList";
import { ChatSelectorRow } from "./ChatSelectorRow";
import { useChatSelector } from "./chat_selector_controller";

const { SEARCH_USER, SEARCH_DEPARTMENT, SEARCH_GROUP } = dto.GlobalSearchType;

/** Whom and what the server finds. Of answers that overtake each other the last text's counts. */
export function ChatSelectorSearchResults({ search }: { search: string }) {
  const { t } = useTranslation("widgets.lm_chat_selector");
  const { types, checkInside, emptyText } = useChatSelector().options;
  // With an empty text `load` is undefined, so no search action is built. Otherwise the types
  // narrow the request: USER and GROUP without DEPARTMENT ask for users and groups alone.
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

function cellOf(result: dto.GlobalNoneMsgSearchResp_Result): ItemCellProps {
  switch (result.resultType) {
    case SEARCH_DEPARTMENT: {
      const { department, highlightText } = result.department;
      return {
        item: { type: "DEPARTMENT", id: department.departmentId },
        highlight: highlightText,
      };
    }
    case SEARCH_GROUP:
      return foundGroupCell(result.group);
    // Whatever is neither a department nor a group is read as a user.
    default:
      return foundUserCell(result.user);
  }
}
