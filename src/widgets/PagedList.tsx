import { type ReactNode, useCallback } from "react";
import { LoadingIcon } from "~/common/LoadingIcon";
import type { LoadFailure, PagedLoader } from "~/common/paged_loading";
import { useTranslation } from "~/common/useTranslation";
import { AwaitedView } from "./AwaitedView";
import { EmptyHint } from "./EmptyHint";
import styles from "./PagedList.module.css";
import { VirtualList } from "./row_list/VirtualList";

interface PagedListProps<Item> {
  readonly list: PagedLoader<Item>;
  /** About how high a row is, in pixels. */
  readonly rowHeight?: number;
  /** Says that there is nothing, once the server has said so. */
  readonly emptyText: string;
  /** Says what to do as long as there is nothing to ask for. */
  readonly prompt?: string;
  /** Says below the last row that this was all. */
  readonly endText?: string;
  readonly children: (item: Item, index: number) => ReactNode;
}

/** A list from `usePagedLoader` in all its states. The next page is asked for before its end shows. */
export function PagedList<Item>(props: PagedListProps<Item>) {
  const { list, rowHeight = 68, emptyText, prompt, endText, children } = props;
  const { items, keyOf, hasMore, isLoading, failure } = list;
  const keyAt = useCallback(
    (index: number) => keyOf((items as readonly Item[])[index] as Item),
    [items, keyOf],
  );

  if (!items && !failure && !isLoading) return prompt && <EmptyHint text={prompt} />;
  if (!items || (failure && items.length === 0)) return <AwaitedView failure={failure} />;
  if (items.length === 0 && !hasMore) return <EmptyHint text={emptyText} />;
  return (
    <VirtualList
      key={list.listNumber}
      count={items.length}
      keyOf={keyAt}
      rowHeight={rowHeight}
      end={
        hasMore || failure ? (
          <ListEnd failure={failure} />
        ) : (
          endText && <p className={styles.end}>{endText}</p>
        )
      }
      onEndNear={hasMore && !isLoading && !failure ? list.loadMore : undefined}
    >
      {(index) => children(items[index] as Item, index)}
    </VirtualList>
  );
}

/** More is on its way, or it has failed and can be tried again. */
export function ListEnd({ failure }: { failure?: LoadFailure }) {
  const { t } = useTranslation("common");
  if (!failure) {
    return (
      <div className={styles.end}>
        <LoadingIcon />
      </div>
    );
  }
  return (
    <button type="button" className={styles.end} onClick={failure.retry}>
      {t("common.load_failed", "加载失败")}
      <span className={styles.retry}>{t("common.retry", "重试")}</span>
    </button>
  );
}
