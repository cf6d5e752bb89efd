/*
 * Draws the entries from `first` to `last` as list items. Below a message may follow a time line
 * and the unread line, both of which concern the message after it, so an entry carries them for
 * its successor.
 */
import { memo, type RefCallback } from "react";
import { MsgListTimeLine } from "~/widgets/msg_list/MsgListTimeLine";
import { ChatContentMessageItem } from "./ChatContentMessageItem";
import styles from "./MsgRows.module.css";
import type { MsgListEntry } from "./msg_list_entries";
import { UnreadLine } from "./UnreadLine";

interface MsgRowsProps {
  readonly chatId: string;
  readonly entries: readonly MsgListEntry[];
  /** Indexes of the rows that are drawn. */
  readonly first: number;
  readonly last: number;
  readonly jumpToMsgId: string | undefined;
  readonly onRow: RefCallback<HTMLLIElement>;
}

/** The messages around the screen. Scrolling draws them anew only when another one comes in. */
export const MsgRows = memo(function MsgRows(props: MsgRowsProps) {
  const { chatId, entries, first, last, jumpToMsgId, onRow } = props;
  // `slice` leaves out its end, hence the `+ 1`: 20 and 22 give three rows. Their `data-index` is
  // 20, 21 and 22, counted among all entries rather than those drawn, because `SelectBelowPill`
  // uses it to look up the entry.
  return entries.slice(first, last + 1).map(({ msgId, key, nextTime, isNextUnread }, position) => (
    <li key={key} ref={onRow} data-index={first + position} className={styles.row}>
      <ChatContentMessageItem chatId={chatId} msgId={msgId} isJumpTarget={msgId === jumpToMsgId} />
      {nextTime && <MsgListTimeLine time={nextTime} />}
      {isNextUnread && <UnreadLine />}
    </li>
  ));
});
