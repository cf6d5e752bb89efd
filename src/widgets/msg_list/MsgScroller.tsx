import type { ReactNode, Ref } from "react";
import { LoadingIcon } from "~/common/LoadingIcon";
import type { LoadFailure } from "~/common/paged_loading";
import { LoadMoreListView } from "~/widgets/LoadMoreListView";
import { ListEnd } from "~/widgets/PagedList";
import type { RowScroll } from "~/widgets/row_list/row_scroll";
import { MsgListTimeLine } from "./MsgListTimeLine";
import styles from "./MsgScroller.module.css";

interface MsgScrollerProps {
  readonly list: RowScroll;
  /** Of the first message there is. */
  readonly firstTime?: bigint;
  readonly isLoadingOlder: boolean;
  /** Older ones couldn't be had. */
  readonly failure?: LoadFailure;
  readonly onReachTop: () => void;
  readonly onReachBottom?: () => void;
  readonly onDragStart?: () => void;
  /** The element that holds the rows. */
  readonly rows: Ref<HTMLOListElement>;
  /** Those that are drawn. */
  readonly children: ReactNode;
}

/** Room above the first message for its time and the loading sign, in pixels. */
const headHeight = 64;
/** The same below the last one. */
const footHeight = 8;
/** Pages are fetched about a screen before their messages are needed. */
const loadAheadPx = 700;

/** For the `useRowScroll` of a list of messages. */
export const msgListShape = {
  beginsAt: "bottom",
  marginBefore: footHeight,
  marginAfter: headHeight,
  rowHeight: 72,
} as const;

/** Where messages scroll: the newest at the bottom, older ones come in above. */
export function MsgScroller(props: MsgScrollerProps) {
  const { list, firstTime, isLoadingOlder, failure, rows, children, ...listeners } = props;
  return (
    <LoadMoreListView threshold={loadAheadPx} {...listeners}>
      <div ref={list.scrollerWatch} className={styles.scroller} data-pulls="from the end">
        <div className={styles.room}>
          <div className={styles.head} style={{ height: headHeight }}>
            {isLoadingOlder && (
              <span className={styles.loadingOlder}>
                <LoadingIcon />
              </span>
            )}
            {failure ? (
              <ListEnd failure={failure} />
            ) : (
              firstTime && <MsgListTimeLine time={firstTime} />
            )}
          </div>
          <ol ref={rows} className={styles.rows}>
            {children}
          </ol>
        </div>
      </div>
    </LoadMoreListView>
  );
}
