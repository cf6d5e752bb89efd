import type { RefObject } from "react";
import { MsgSelectFromAction, SelectedMsgIdListSetAction } from "~/actions/messages/message_page";
import { useTranslation } from "~/common/useTranslation";
import { emit } from "~/store/store";
import type { MsgListEntry } from "./msg_list_entries";
import styles from "./SelectBelowPill.module.css";

interface SelectBelowPillProps {
  readonly chatId: string;
  readonly entries: readonly MsgListEntry[];
  /** Holds the rows that are drawn, each with its `data-index` among the entries. */
  readonly rows: RefObject<HTMLElement | null>;
}

/** Lies over the messages while some are being selected. A tap selects all that begin below it. */
export function SelectBelowPill({ chatId, entries, rows }: SelectBelowPillProps) {
  const { t } = useTranslation("pages.chat.widgets.chat_content");
  const selectBelow = ({ currentTarget }: { currentTarget: Element }) => {
    const { top, height } = currentTarget.getBoundingClientRect();
    const drawn = [...(rows.current?.querySelectorAll<HTMLElement>("[data-index]") ?? [])];
    const below = drawn.find(
      (row) => row.getBoundingClientRect().top + AVATAR_PX > top + height / 2,
    );
    const anchor = entries[Number((below ?? drawn.at(-1))?.dataset.index)];
    emit(
      anchor
        ? new MsgSelectFromAction({ chatId, anchorMsgId: anchor.msgId, excludeAnchor: !below })
        : new SelectedMsgIdListSetAction({ msgIds: [] }),
    );
  };
  return (
    <div className={styles.line}>
      <button type="button" className={styles.pill} onClick={selectBelow}>
        {t("select_msgs_below", "选择以下消息")}
      </button>
    </div>
  );
}

/** A message counts as below the pill while about half of its avatar is. */
const AVATAR_PX = 18;
