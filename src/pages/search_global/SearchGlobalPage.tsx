/*
 * Holds what the tabs of the global search share: the typed text, the chosen tab, the filter and
 * the search history. The header changes the text, the bar changes the tab, and just the current
 * tab is rendered, with the trimmed text and a callback that stores the search once a result is
 * opened. The comprehensive tab can also change the text, the filter and the tab itself, while the
 * message tab only starts from the filter.
 */
import { useEffect, useState } from "react";
import { SearchHistoryAddAction, SearchHistoryGetAction } from "~/actions/me/search_history";
import { showErrorToast } from "~/base/toast";
import { useLoaded } from "~/common/useLoaded";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { perform } from "~/store/store";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { TabBar } from "~/widgets/TabBar";
import { SearchHeader } from "./SearchHeader";
import { SearchTabComprehensive } from "./SearchTabComprehensive";
import { SearchTabDrive } from "./SearchTabDrive";
import { SearchTabGroup } from "./SearchTabGroup";
import { SearchTabMessage } from "./SearchTabMessage";
import { SearchTabUser } from "./SearchTabUser";
import type { SearchFilter } from "./search_filter";
import type { SearchTabType } from "./search_tab";

interface SearchGlobalProps {
  readonly initialTab?: SearchTabType;
}

/** Finds people, groups, messages and files: all at once, or one kind in full on a tab of its own. */
export function SearchGlobalPage({ initialTab = "comprehensive" }: SearchGlobalProps) {
  const { t } = useTranslation("pages.search_global");
  const [typed, setTyped] = useState("");
  // The field keeps the text as typed, or a space between two words would vanish while one is
  // still typing. For " a b " the tabs search for "a b".
  const search = typed.trim();
  // `initialTab` counts for the first render only; a later change of the prop doesn't move the
  // tab.
  const [chosenTab, setChosenTab] = useState(initialTab);
  const [filter, setFilter] = useState<SearchFilter>({});
  const isContactsHidden = useStoreSelector((state) => state.profile.disallowSearchUserName);
  const isDriveHidden = useStoreSelector((state) => state.profile.disallowDrive);

  const history = useLoaded({ load: () => new SearchHistoryGetAction() }, []);
  // In an effect, so that a failure is told when it occurs and not again on each render, such as
  // after every typed letter.
  useEffect(() => {
    if (!history.failure) return;
    showErrorToast(t("search_history_get_failed", "搜索历史获取失败"));
  }, [history.failure, t]);
  /** What led to something is worth keeping. */
  const remember = async () => {
    // From the history or an empty field something can be opened without a search, and an empty
    // entry isn't stored.
    if (!search) return;
    const { ok } = await perform(new SearchHistoryAddAction({ search }));
    if (!ok) showErrorToast(t("history_add_failed", "历史记录添加失败"));
  };

  // The contacts and drive tabs drop out when the profile disallows them. The `as const` keeps
  // each `tab` a literal, so that the name found below still fits the tab type.
  const tabs = [
    { tab: "comprehensive", name: t("tab.comprehensive", "综合") },
    { tab: "message", name: t("common.message", "消息") },
    ...(isContactsHidden ? [] : [{ tab: "user", name: t("common.contact", "通讯录") } as const]),
    { tab: "group", name: t("common.groups", "群聊") },
    ...(isDriveHidden ? [] : [{ tab: "drive", name: t("common.drive", "云盘") } as const]),
  ] as const;
  // The chosen tab may not be on offer: opened with "drive" while the drive is disallowed, the
  // page shows "comprehensive". `chosenTab` itself stays "drive", so that tab appears if the
  // profile allows it later.
  const currentTab = tabs.find(({ tab }) => tab === chosenTab)?.tab ?? "comprehensive";
  const selectTab = (tab: SearchTabType) => {
    setChosenTab(tab);
    // Same contents, but a new object: what depends on the filter's identity sees a change even
    // when the tab tapped is the current one.
    setFilter({ ...filter }); // the open tab looks again
  };
  const shared = { search, onOpen: remember };
  return (
    <PageNavBar
      background="var(--lm-color-bg-1)"
      rowView={<SearchHeader search={typed} onSearch={setTyped} />}
      bottom={<TabBar tabs={tabs} current={currentTab} onSelect={selectTab} />}
    >
      {currentTab === "comprehensive" && (
        <SearchTabComprehensive
          {...shared}
          hidden={{ isContactsHidden, isDriveHidden }}
          history={history.value ?? []}
          onHistoryCleared={history.reload}
          onSearch={setTyped}
          filter={filter}
          onFilter={setFilter}
          onMore={setChosenTab}
        />
      )}
      {currentTab === "message" && <SearchTabMessage {...shared} firstFilter={filter} />}
      {currentTab === "user" && <SearchTabUser {...shared} />}
      {currentTab === "group" && <SearchTabGroup {...shared} />}
      {currentTab === "drive" && <SearchTabDrive {...shared} />}
    </PageNavBar>
  );
}
