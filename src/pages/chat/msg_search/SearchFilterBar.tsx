/*
 * Two chips that narrow a search, one by sender and one by time. The filter is the caller's: a
 * choice or a clearing copies the current one with a single field replaced and passes it to
 * onChange, so a new time keeps the senders and new senders keep the time.
 */
import { iconCalendar, iconUser } from "~/common/icons";
import { useTranslation } from "~/common/useTranslation";
import { selectGroupMembers } from "~/widgets/lm_chat_selector/select_group_members";
import { SearchFilterChip } from "~/widgets/search_filter/SearchFilterChip";
import { type TimeRange, timeRangeChoose } from "~/widgets/search_filter/time_range";
import styles from "./SearchFilterBar.module.css";

export interface ChatSearchFilter {
  /**
   * Empty stands for no choice, and the chip then shows as not chosen.
   */
  readonly senderIdList: readonly string[];
  /**
   * Absent while no time is chosen.
   */
  readonly time?: TimeRange;
}

interface SearchFilterBarProps {
  readonly chatId: string;
  readonly filter: ChatSearchFilter;
  readonly onChange: (filter: ChatSearchFilter) => void;
}

/** Narrows what is found in a chat to some senders and a time. */
export function SearchFilterBar({ chatId, filter, onChange }: SearchFilterBarProps) {
  const { t } = useTranslation("pages.chat.widgets.msg_search_content");
  const { senderIdList, time } = filter;
  const hasSenders = senderIdList.length > 0;
  // Starts from the senders chosen so far, and sets multiple when there are some. The ids that
  // come back replace the old list and aren't added to it.
  const chooseSenders = () =>
    selectGroupMembers(
      {
        chatId,
        title: t("select_user", "选择用户"),
        multiple: hasSenders,
        selected: senderIdList,
      },
      async (userIds) => {
        onChange({ ...filter, senderIdList: userIds });
        return true;
      },
    );
  const chooseTime = async () => {
    const chosen = await timeRangeChoose({ fromMidnight: false });
    // Without a result the filter stays as it is. Dropping a time goes through the chip's onClear.
    if (chosen) onChange({ ...filter, time: chosen });
  };
  return (
    <div className={styles.chips}>
      <SearchFilterChip
        icon={iconUser}
        label={t("from_user", "筛选用户")}
        chosen={hasSenders ? t("from_user_selected", "已指定用户") : undefined}
        onTap={() => void chooseSenders()}
        onClear={() => onChange({ ...filter, senderIdList: [] })}
      />
      <SearchFilterChip
        icon={iconCalendar}
        label={t("time", "筛选时间")}
        chosen={time && t("time_selected", "已指定时间")}
        onTap={() => void chooseTime()}
        onClear={() => onChange({ ...filter, time: undefined })}
      />
    </div>
  );
}
