/*
 * Joins the short message filter with the results of all kinds, or with the search history while
 * no search is on. The words and the filter belong to the parent; useSearchOfAll turns them into
 * lists and tells through isOn whether there is anything to look for.
 */
import { useTranslation } from "~/common/useTranslation";
import { EmptyHint } from "~/widgets/EmptyHint";
import { SearchHistory } from "./SearchHistory";
import { SearchMessageMenu } from "./SearchMessageMenu";
import { SearchOverview, type SearchOverviewProps } from "./SearchOverview";
import type { SearchFilter } from "./search_filter";
import { type HiddenKinds, useSearchOfAll } from "./useSearchOfAll";

/**
 * Takes in the overview's own props too, so that they can be handed on with one spread.
 */
interface SearchTabComprehensiveProps extends SearchOverviewProps {
  readonly search: string;
  readonly onSearch: (search: string) => void;
  readonly filter: SearchFilter;
  readonly onFilter: (filter: SearchFilter) => void;
  readonly hidden: HiddenKinds;
  readonly history: readonly string[];
  readonly onHistoryCleared: () => void;
}

/** The best few of each kind, and before anything is looked for, what I looked for lately. */
export function SearchTabComprehensive(props: SearchTabComprehensiveProps) {
  const { search, onSearch, filter, onFilter, hidden, history, onHistoryCleared } = props;
  const { t } = useTranslation("pages.search_global.widgets.search_tab_comprehensive");
  const found = useSearchOfAll(search, filter, hidden);
  // With a search on, the overview stands alone below the menu. With none, the hint shows, and the
  // history goes above it if it has entries.
  return (
    <>
      <SearchMessageMenu filter={filter} onChange={onFilter} isShort />
      {found.isOn && <SearchOverview {...props} found={found} />}
      {!found.isOn && history.length > 0 && (
        <SearchHistory history={history} onTap={onSearch} onCleared={onHistoryCleared} />
      )}
      {!found.isOn && (
        <EmptyHint text={t("search.search_comprehensive", "输入关键词或筛选来查找")} />
      )}
    </>
  );
}
