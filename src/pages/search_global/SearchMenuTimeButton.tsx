/*
 * Shows the chosen span of days as a filter chip and lets the member choose another. The range
 * itself is held by the parent and comes back in through `time`.
 */
import { iconTime } from "~/common/icons";
import { useTranslation } from "~/common/useTranslation";
import { SearchFilterChip } from "~/widgets/search_filter/SearchFilterChip";
import { type TimeRange, timeRangeChoose } from "~/widgets/search_filter/time_range";

interface SearchMenuTimeButtonProps {
  readonly label?: string;
  readonly time: TimeRange | undefined;
  /**
   * Called without an argument when the chip is cleared, so undefined means no limit in time.
   */
  readonly onChange: (time?: TimeRange) => void;
}

/** Narrows a search to some days. */
export function SearchMenuTimeButton({ label, time, onChange }: SearchMenuTimeButtonProps) {
  const { t } = useTranslation("pages.search_global.widgets.search_menu_time_button");
  const choose = async () => {
    const chosen = await timeRangeChoose({ fromMidnight: true });
    // Without a chosen range the old one stays.
    if (chosen) onChange(chosen);
  };
  // A range with a name shows that name, and one without it shows a general text. With no range
  // the chip gets undefined, as nothing is chosen.
  return (
    <SearchFilterChip
      icon={iconTime}
      label={label ?? t("select_time", "筛选时间")}
      chosen={time && (time.name ?? t("select_time_already", "已筛选时间"))}
      onTap={() => void choose()}
      onClear={() => onChange()}
    />
  );
}
