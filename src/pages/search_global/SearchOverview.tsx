/*
 * Shows the results of one search over several kinds as sections in a fixed order: people, groups,
 * messages, drive. The sections are built first; overviewOf then looks at the same lists and says
 * how many of them may stand, or that there is nothing, or that one must wait. Opening a result
 * calls onOpen, and going on to a tab calls onOpen and then onMore.
 */
import { iconDriveFolder, iconMessage, iconUser, iconUserGroup } from "~/common/icons";
import { useTranslation } from "~/common/useTranslation";
import { AwaitedView } from "~/widgets/AwaitedView";
import { EmptyHint } from "~/widgets/EmptyHint";
import { ListEnd } from "~/widgets/PagedList";
import { overviewOf } from "./overview_of";
import { SearchDriveItem } from "./SearchDriveItem";
import { SearchGroupItem } from "./SearchGroupItem";
import { SearchMessageItem } from "./SearchMessageItem";
import styles from "./SearchOverview.module.css";
import { SearchSection } from "./SearchSection";
import { SearchUserResultRow } from "./SearchUserResultRow";
import type { SearchTabType } from "./search_tab";
import type { SearchOfAll } from "./useSearchOfAll";

export interface SearchOverviewProps {
  /** Runs before anything that was found opens. */
  readonly onOpen: () => void;
  /** Goes on to the tab where one kind is found in full. */
  readonly onMore: (tab: Exclude<SearchTabType, "comprehensive">) => void;
}

/** What was found, kind by kind. */
export function SearchOverview(props: SearchOverviewProps & { readonly found: SearchOfAll }) {
  const { found, onOpen, onMore } = props;
  const { users, groups, msgs, driveNodes } = found;
  const { t } = useTranslation("pages.search_global.widgets.search_tab_comprehensive");
  // Makes the handler for one tab. onOpen comes first, as it has to run before anything opens, and
  // the change of tab follows.
  const more = (tab: Parameters<typeof onMore>[0]) => () => {
    onOpen();
    onMore(tab);
  };
  // The order must be the same as in the call of overviewOf below, because its count cuts this
  // array from the front. A kind put elsewhere in just one of the two would show or hide the wrong
  // section.
  const sections = [
    <SearchSection
      key="user"
      list={users}
      icon={iconUser}
      title={t("common.contact", "通讯录")}
      onMore={more("user")}
    >
      {(found) => <SearchUserResultRow found={found} onTap={onOpen} />}
    </SearchSection>,
    <SearchSection
      key="group"
      list={groups}
      icon={iconUserGroup}
      title={t("common.groups", "群聊")}
      onMore={more("group")}
    >
      {(found) => <SearchGroupItem found={found} onTap={onOpen} />}
    </SearchSection>,
    <SearchSection
      key="message"
      list={msgs}
      icon={iconMessage}
      title={t("common.message", "消息")}
      onMore={more("message")}
    >
      {(found) => <SearchMessageItem found={found} onTap={onOpen} />}
    </SearchSection>,
    <SearchSection
      key="drive"
      list={driveNodes}
      icon={iconDriveFolder}
      title={t("common.drive", "云盘")}
      onMore={more("drive")}
    >
      {(found) => <SearchDriveItem found={found} onTap={onOpen} />}
    </SearchSection>,
  ];
  // If people and groups are loaded, at least one of them has items, and messages are loading for
  // the first time, the count is 2: those two sections stand, and drive stays back even if it is
  // ready.
  const overview = overviewOf([users, groups, msgs, driveNodes]);
  switch (overview.shows) {
    case "kinds":
      // The end mark below the sections tells that a later kind is still on its way.
      return (
        <div className={styles.sections}>
          {sections.slice(0, overview.count)}
          {overview.isMoreAwaited && <ListEnd />}
        </div>
      );
    case "nothing":
      return <EmptyHint text={t("search.empty_comprehensive", "未找到满足搜索条件的项目")} />;
    default:
      // Here the overview is "wait". A failure is there once loading is over, nothing was found
      // and at least one kind failed; its retry runs all the failed ones again.
      return <AwaitedView failure={overview.failure} />;
  }
}
