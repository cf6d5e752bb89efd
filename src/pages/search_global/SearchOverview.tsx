import { useState } from "react";
import { iconMessage, iconUser, iconUserGroup } from "~/common/icons";
import { useTranslation } from "~/common/useTranslation";
import { AwaitedView } from "~/widgets/AwaitedView";
import { EmptyHint } from "~/widgets/EmptyHint";
import { ListEnd } from "~/widgets/PagedList";
import { SearchGroupItem } from "./SearchGroupItem";
import { SearchMessageItem } from "./SearchMessageItem";
import styles from "./SearchOverview.module.css";
import { SearchSection } from "./SearchSection";
import { SearchUserResultRow } from "./SearchUserResultRow";
import type { SearchOfAll } from "./useSearchOfAll";

export interface SearchOverviewProps {
  /** Runs before anything that was found opens. */
  readonly onOpen: () => void;
  /** Goes on to the tab where one kind is found in full. */
  readonly onMore: (tab: "user" | "group" | "message") => void;
}

/** What was found, kind by kind. Each text that is looked for has its own, by its `key`. */
export function SearchOverview(props: SearchOverviewProps & { readonly found: SearchOfAll }) {
  const { found, onOpen, onMore } = props;
  const { users, groups, msgs } = found;
  const { t } = useTranslation("pages.search_global.widgets.search_tab_comprehensive");
  const more = (tab: "user" | "group" | "message") => () => {
    onOpen();
    onMore(tab);
  };
  const [isTriedAgain, setTriedAgain] = useState(false);
  const onRetry = () => setTriedAgain(true);
  const sections = [
    <SearchSection
      key="user"
      list={users}
      icon={iconUser}
      title={t("common.contact", "通讯录")}
      onMore={more("user")}
      onRetry={onRetry}
    >
      {(found) => <SearchUserResultRow found={found} onTap={onOpen} />}
    </SearchSection>,
    <SearchSection
      key="group"
      list={groups}
      icon={iconUserGroup}
      title={t("common.groups", "群聊")}
      onMore={more("group")}
      onRetry={onRetry}
    >
      {(found) => <SearchGroupItem found={found} onTap={onOpen} />}
    </SearchSection>,
    <SearchSection
      key="message"
      list={msgs}
      icon={iconMessage}
      title={t("common.message", "消息")}
      onMore={more("message")}
      onRetry={onRetry}
    >
      {(found) => <SearchMessageItem found={found} onTap={onOpen} />}
    </SearchSection>,
  ];
  const lists = [users, groups, msgs];
  // Nothing comes in above what a finger may be about to touch, unless the member asks for it once more.
  const awaited = isTriedAgain ? -1 : lists.findIndex(({ isLoading }) => isLoading);
  const arrived = awaited < 0 ? lists : lists.slice(0, awaited);
  if (arrived.some(({ items }) => items?.length)) {
    return (
      <div className={styles.sections}>
        {sections.slice(0, arrived.length)}
        {awaited >= 0 && <ListEnd />}
      </div>
    );
  }
  if (lists.some(({ isLoading }) => isLoading)) return <AwaitedView />;
  const failures = lists.flatMap(({ failure }) => failure ?? []);
  if (failures.length === 0) {
    return <EmptyHint text={t("search.empty_comprehensive", "未找到满足搜索条件的项目")} />;
  }
  const retry = () => {
    for (const failure of failures) failure.retry();
  };
  return <AwaitedView failure={{ reason: failures[0]?.reason, retry }} />;
}
