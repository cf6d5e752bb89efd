/*
 * Shows a chip with the number of chosen folders and opens a page to choose them on. The list is
 * held by the caller, and each change replaces it whole.
 */
import { nav } from "~/base/nav";
import { iconDriveFolder } from "~/common/icons";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { SearchFilterChip } from "~/widgets/search_filter/SearchFilterChip";

interface SearchMenuDirectorySelectButtonProps {
  readonly folders: readonly dto.DriveNode[];
  readonly onChange: (folders: readonly dto.DriveNode[]) => void;
}

/** Narrows a search to what lies in some folders of the drive. */
export function SearchMenuDirectorySelectButton(props: SearchMenuDirectorySelectButtonProps) {
  const { folders, onChange } = props;
  const { t } = useTranslation("pages.search_global.widgets.search_menu_directory_select_button");
  const choose = async () => {
    // The page starts with the present choice and its result is awaited. Without a result the old
    // folders stay. An empty list is truthy in JavaScript, so choosing none does pass and clears
    // them.
    const chosen = await nav.push("/searchGlobal/directories", { selected: folders }).result;
    if (chosen) onChange(chosen);
  };
  return (
    <SearchFilterChip
      icon={iconDriveFolder}
      label={t("directory_in", "所在文件夹")}
      chosen={
        folders.length > 0
          ? t("some_directory_selected", "已选{{count}}个文件夹", { count: folders.length })
          : undefined
      }
      onTap={() => void choose()}
      onClear={() => onChange([])}
    />
  );
}
