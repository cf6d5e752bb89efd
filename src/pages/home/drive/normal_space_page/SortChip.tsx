/*
 * Shows the current sort as a chip and opens a sheet with the ways to sort. The choice belongs to
 * the owner: it comes in as `sortType` and goes out through `onChoose`, both when an entry is
 * tapped and when the chip is cleared. One table gives the chip its short name and the sheet its
 * full labels.
 */
import type { Translate } from "~/base/text";
import { iconArrowDown, iconArrowUp, iconFilter } from "~/common/icons";
import { showActionSheet } from "~/common/sheet/action_sheet";
import { useTranslation } from "~/common/useTranslation";
import { DriveSortType } from "~/dto";
import { SearchFilterChip } from "~/widgets/search_filter/SearchFilterChip";

interface SortChipProps {
  /** Absent until something is chosen: then it goes by name. */
  readonly sortType: DriveSortType | undefined;
  readonly onChoose: (sortType: DriveSortType | undefined) => void;
}

/** Says by what a folder is sorted, and lets the member choose. */
export function SortChip({ sortType, onChoose }: SortChipProps) {
  const { t } = useTranslation("pages.home.drive.access_update_page.widgets.search_menu");
  // Built in the render, so that the labels come from the current `t`.
  const sorts = sortsOf(t);
  // Undefined when nothing is chosen. The chip then has the filter icon and no chosen text.
  const current = sorts.find((sort) => sort.sortType === sortType);
  // Comparing by identity works because `current` was taken from this same array. An entry from
  // another call of `sortsOf` would never match.
  const choose = () =>
    showActionSheet(
      sorts.map((sort) => ({
        label: sort.label,
        checked: sort === current,
        onTap: () => onChoose(sort.sortType),
      })),
    );
  // Clearing hands over undefined, which is the state before any choice, not a sort of its own. A
  // chosen one shows its field, so both directions by size read the same and the arrow tells them
  // apart.
  return (
    <SearchFilterChip
      icon={current ? arrowOf(current.sortType) : iconFilter}
      label={t("sort", "排序")}
      chosen={current?.field}
      onTap={() => void choose()}
      onClear={() => onChoose(undefined)}
    />
  );
}

/**
 * Taken out once when the module loads, to keep the table below short.
 */
const {
  DRIVE_SORT_BY_NAME_ASCENDING,
  DRIVE_SORT_BY_NAME_DESCENDING,
  DRIVE_SORT_BY_SIZE_ASCENDINGE,
  DRIVE_SORT_BY_SIZE_DESCENDING,
  DRIVE_SORT_BY_UPDATED_AT_ASCENDING,
  DRIVE_SORT_BY_UPDATED_AT_DESCENDING,
} = DriveSortType;

/**
 * Two entries share each `field`, one per direction, while `label` names the direction too. The
 * sheet lists them in this order.
 */
function sortsOf(t: Translate) {
  const name = t("file_name", "文件名称");
  const size = t("file_size", "文件大小");
  const time = t("update_time", "修改时间");
  return [
    {
      sortType: DRIVE_SORT_BY_NAME_ASCENDING,
      field: name,
      label: t("sort_name_ascending", "名称升序 A-Z"),
    },
    {
      sortType: DRIVE_SORT_BY_NAME_DESCENDING,
      field: name,
      label: t("sort_name_descending", "名称降序 Z-A"),
    },
    {
      sortType: DRIVE_SORT_BY_SIZE_ASCENDINGE,
      field: size,
      label: t("sort_size_ascending", "文件从小到大"),
    },
    {
      sortType: DRIVE_SORT_BY_SIZE_DESCENDING,
      field: size,
      label: t("sort_size_descending", "文件从大到小"),
    },
    {
      sortType: DRIVE_SORT_BY_UPDATED_AT_ASCENDING,
      field: time,
      label: t("sort_update_time_ascending", "按最旧修改时间"),
    },
    {
      sortType: DRIVE_SORT_BY_UPDATED_AT_DESCENDING,
      field: time,
      label: t("sort_update_time_descending", "按最新修改时间"),
    },
  ];
}

/** Each way to sort has two numbers in the protocol, the ascending one first. */
const arrowOf = (sortType: DriveSortType) => (sortType % 2 === 0 ? iconArrowDown : iconArrowUp);
