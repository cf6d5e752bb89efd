/*
 * Draws the search field with a cancel button beside it. The text is held by the page and passed
 * in, so each change goes up through `onSearch` and comes back as `search`.
 */
import { nav } from "~/base/nav";
import { useTranslation } from "~/common/useTranslation";
import { useEntry } from "~/widgets/navigator/entry";
import { SearchBar } from "~/widgets/SearchBar";
import styles from "./SearchHeader.module.css";

interface SearchHeaderProps {
  readonly search: string;
  readonly onSearch: (search: string) => void;
}

export function SearchHeader({ search, onSearch }: SearchHeaderProps) {
  const { t } = useTranslation("pages.search_global.widgets.search_header");
  // The id of the navigator entry that this header stands in, so that cancel closes this very page
  // and not whichever happens to be on top.
  const { id } = useEntry();
  return (
    <search className={styles.header}>
      <SearchBar
        value={search}
        placeholder={t("common.search", "搜索")}
        onChanged={onSearch}
        autoFocus
      />
      <button type="button" className={styles.cancel} onClick={() => nav.close(id)}>
        {t("common.cancel", "取消")}
      </button>
    </search>
  );
}
