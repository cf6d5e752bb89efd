/*
 * Shows one kind of result under its title, with a row at the end that leads to the full search of
 * that kind. The list comes from a paged loader, and the parent decides through `children` how one
 * item looks. A kind that has finished without items or failure takes no room.
 */
import { Fragment, type ReactNode } from "react";
import { iconRightArrow, iconSearch } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import type { PagedLoader } from "~/common/paged_loading";
import { scaledFontSize } from "~/common/scale";
import { useTranslation } from "~/common/useTranslation";
import { ListEnd } from "~/widgets/PagedList";
import { TapRow } from "~/widgets/TapRow";
import styles from "./SearchSection.module.css";

interface SearchSectionProps<Item> {
  readonly list: PagedLoader<Item>;
  readonly icon: string;
  readonly title: string;
  readonly onMore: () => void;
  readonly children: (item: Item) => ReactNode;
}

/** What was found of one kind, and the way to the rest. Nothing when there is none. */
export function SearchSection<Item>(props: SearchSectionProps<Item>) {
  const { list, icon, title, onMore, children } = props;
  const { t } = useTranslation("pages.search_global.widgets.jump_tab_item");
  // A loader may have no items yet; the default lets that case go the same way as an empty list.
  const { items = [], keyOf, isLoading, failure } = list;
  // While it loads, or after it failed, an empty kind still shows its title, so its place is kept
  // and the failure can be seen.
  if (items.length === 0 && !isLoading && !failure) return null;
  // The loading or failure mark goes above the items, which stay visible beneath it. The row that
  // leads on needs at least one item.
  return (
    <section className={styles.section}>
      <h2 className={styles.title}>
        <LmIcon icon={icon} size={scaledFontSize(22)} />
        {title}
      </h2>
      {(isLoading || failure) && <ListEnd failure={failure} />}
      {items.map((item) => (
        <Fragment key={keyOf(item)}>{children(item)}</Fragment>
      ))}
      {items.length > 0 && (
        <TapRow kind="setting" onTap={onMore} className={styles.more}>
          <LmIcon icon={iconSearch} size={scaledFontSize(18)} />
          <span className={styles.words}>
            {t("jump_to_load_more", "在 {{title}} 中搜索更多相关内容", { variables: { title } })}
          </span>
          <LmIcon icon={iconRightArrow} size={scaledFontSize(18)} />
        </TapRow>
      )}
    </section>
  );
}
