/*
 * Shows the chips that narrow a drive search: people, their authority, folders, file type and
 * time. The menu holds no state: each chip reports its own field, `change` merges that into the
 * current filter, and the whole new filter goes up through `onChange`. The caller must pass it
 * back in as `filter` for the chips to show it.
 */
import { iconDriveFolder, iconUserAuthority } from "~/common/icons";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { SearchMenu } from "./SearchMenu";
import { SearchMenuDirectorySelectButton } from "./SearchMenuDirectorySelectButton";
import { SearchMenuOptionButton } from "./SearchMenuOptionButton";
import { SearchMenuUserSelectButton } from "./SearchMenuSelectButton";
import { SearchMenuTimeButton } from "./SearchMenuTimeButton";
import { type DriveSearchFilter, isFilterEmpty } from "./search_filter";

interface SearchDriveMenuProps {
  readonly filter: DriveSearchFilter;
  readonly onChange: (filter: DriveSearchFilter) => void;
}

/** Narrows a search for folders and files. */
export function SearchDriveMenu({ filter, onChange }: SearchDriveMenuProps) {
  const { t } = useTranslation("pages.search_global.widgets.search_drive_menu");
  // Who may not search for users gets no chip to choose them by either.
  const isContactsHidden = useStoreSelector((state) => state.profile.disallowSearchUserName);
  const { userIdList = [], folders = [], time } = filter;
  // The new fields are spread last, so one that is present but undefined takes the old value away.
  // With `{ nodeType, time }`, a change of `{ time: undefined }` leaves the type and clears the
  // time.
  const change = (fields: DriveSearchFilter) => onChange({ ...filter, ...fields });
  const changeUsers = (ids: readonly string[]) =>
    // What was said of these people mustn't silently hold for the next ones.
    change({ userIdList: ids, authority: ids.length > 0 ? filter.authority : undefined });
  // The reset calls `onChange` directly. Going through `change` with an empty object would merge
  // nothing and leave the filter as it was.
  return (
    <SearchMenu onReset={isFilterEmpty(filter) ? undefined : () => onChange({})}>
      {!isContactsHidden && (
        <SearchMenuUserSelectButton
          label={t("from_user", "来自用户")}
          ids={userIdList}
          onChange={changeUsers}
        />
      )}
      {userIdList.length > 0 && <UserAuthorityButton filter={filter} onChange={change} />}
      <SearchMenuDirectorySelectButton
        folders={folders}
        onChange={(chosen) => change({ folders: chosen })}
      />
      <FileTypeButton filter={filter} onChange={change} />
      <SearchMenuTimeButton
        label={t("updated_time", "最近更新时间")}
        time={time}
        onChange={(chosen) => change({ time: chosen })}
      />
    </SearchMenu>
  );
}

/**
 * Shown only while at least one person is chosen, since the authority is said of those people. It
 * borrows the menu's props type, but its `onChange` is the merging `change`, so it passes just the
 * one field.
 */
function UserAuthorityButton({ filter, onChange }: SearchDriveMenuProps) {
  const { t } = useTranslation("pages.search_global.widgets.search_menu_user_authority_button");
  return (
    <SearchMenuOptionButton
      icon={iconUserAuthority}
      label={t("authority_type", "权限类型")}
      options={[
        { label: t("authority_all", "全部权限"), value: "ALL" },
        { label: t("only_authority_owner", "仅所有者权限"), value: "OWNER" },
      ]}
      value={filter.authority}
      onChange={(authority) => onChange({ authority })}
    />
  );
}

/**
 * As with the authority, only the changed field is passed and the parent merges it. Clearing the
 * chip passes an undefined `nodeType`, which searches for both kinds again.
 */
function FileTypeButton({ filter, onChange }: SearchDriveMenuProps) {
  const { t } = useTranslation("pages.search_global.widgets.search_menu_file_type_button");
  return (
    <SearchMenuOptionButton
      icon={iconDriveFolder}
      label={t("file_type", "文件类型")}
      options={[
        { label: t("only_file", "仅文件"), value: dto.DriveNodeType.DRIVE_FILE },
        { label: t("only_directory", "仅文件夹"), value: dto.DriveNodeType.DRIVE_DIRECTORY },
      ]}
      value={filter.nodeType}
      onChange={(nodeType) => onChange({ nodeType })}
    />
  );
}
