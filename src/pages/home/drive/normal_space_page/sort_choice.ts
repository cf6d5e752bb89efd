/*
 * Keeps a table of the ways to sort, finds the entry for a given sort type and lets the member
 * choose one from a sheet. Nothing is stored here: the caller passes the current type in and
 * applies the one that comes back.
 */
import { translator } from "~/base/text";
import { iconArrowDown, iconArrowUp } from "~/common/icons";
import { showActionSheet } from "~/common/sheet/action_sheet";
import { DriveSortType } from "~/dto";

const t = translator("pages.home.drive.access_update_page.widgets.search_menu");

/** By what a folder is sorted, short as on the chip and in full as in the sheet. */
const sorts = () => {
  const name = t("file_name", "文件名称");
  const size = t("file_size", "文件大小");
  const updateTime = t("update_time", "修改时间");
  return [
    {
      sortType: DriveSortType.DRIVE_SORT_BY_NAME_ASCENDING,
      field: name,
      icon: iconArrowDown,
      label: t("sort_name_ascending", "名称升序 A-Z"),
    },
    {
      sortType: DriveSortType.DRIVE_SORT_BY_NAME_DESCENDING,
      field: name,
      icon: iconArrowUp,
      label: t("sort_name_descending", "名称降序 Z-A"),
    },
    {
      sortType: DriveSortType.DRIVE_SORT_BY_SIZE_ASCENDINGE,
      field: size,
      icon: iconArrowDown,
      label: t("sort_size_ascending", "文件从小到大"),
    },
    {
      sortType: DriveSortType.DRIVE_SORT_BY_SIZE_DESCENDING,
      field: size,
      icon: iconArrowUp,
      label: t("sort_size_descending", "文件从大到小"),
    },
    {
      sortType: DriveSortType.DRIVE_SORT_BY_UPDATED_AT_ASCENDING,
      field: updateTime,
      icon: iconArrowDown,
      label: t("sort_update_time_ascending", "按最旧修改时间"),
    },
    {
      sortType: DriveSortType.DRIVE_SORT_BY_UPDATED_AT_DESCENDING,
      field: updateTime,
      icon: iconArrowUp,
      label: t("sort_update_time_descending", "按最新修改时间"),
    },
  ];
};

/**
 * Gives undefined when nothing is chosen, so callers need a look of their own for that case.
 */
export const sortOf = (sortType: DriveSortType | undefined) =>
  sorts().find((sort) => sort.sortType === sortType);

/** Lets the member choose; `undefined` when they left. */
export function sortChoose(current: DriveSortType | undefined): Promise<DriveSortType | undefined> {
  // The tapped entry's `onTap` returns its sort type, which becomes the result. Since undefined
  // means the member left, it shouldn't be taken as a wish to clear the sort.
  return showActionSheet(
    sorts().map(({ sortType, label }) => ({
      label,
      checked: sortType === current,
      onTap: () => sortType,
    })),
  );
}
