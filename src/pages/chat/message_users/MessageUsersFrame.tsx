/*
 * Lays out a page with a close button, a search field below the title and two panels in one place,
 * of which one is current at a time. The text belongs to the caller: the field reports it through
 * onSearch, and what comes back as a prop decides between the children and the results.
 */
import type { ReactNode } from "react";
import { nav } from "~/base/nav";
import { iconClose } from "~/common/icons";
import { useTranslation } from "~/common/useTranslation";
import { useEntry } from "~/widgets/navigator/entry";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { SearchBar } from "~/widgets/SearchBar";
import { TabPanel } from "~/widgets/TabPanel";
import styles from "./message_users.module.css";

interface MessageUsersFrameProps {
  readonly title: string;
  /** Above the search field. */
  readonly head?: ReactNode;
  /**
   * Not trimmed here, so even a lone space switches to the results.
   */
  readonly search: string;
  readonly onSearch: (search: string) => void;
  /** Take the place of the rest while one searches. */
  readonly results: ReactNode;
  readonly children: ReactNode;
}

/** The page of those who have done something with a message. It stays as it is while one searches. */
export function MessageUsersFrame(props: MessageUsersFrameProps) {
  const { title, head, search, onSearch, results, children } = props;
  const { t } = useTranslation("widgets.lm_message_read_user");
  const entry = useEntry();
  // Closes by the id of the entry this page stands in, so the call names this page and not
  // whichever is on top.
  const close = () => nav.close(entry.id);
  return (
    <PageNavBar
      title={title}
      background="var(--lm-color-bg-1)"
      backButton={{ icon: iconClose, label: t("common.close", "关闭"), onTap: close }}
      showBottomBorder={false}
      bottom={
        <>
          {head}
          <div className={styles.search}>
            <SearchBar
              value={search}
              placeholder={t("search_user", "搜索成员")}
              onChanged={onSearch}
            />
          </div>
        </>
      }
    >
      <div className={styles.lists}>
        <TabPanel isCurrent={search === ""}>{children}</TabPanel>
        <TabPanel isCurrent={search !== ""}>{results}</TabPanel>
      </div>
    </PageNavBar>
  );
}
