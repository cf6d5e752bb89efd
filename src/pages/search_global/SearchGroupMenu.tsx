/*
 * Shows the chips that narrow a group search by the group's type and by members it includes. The
 * filter belongs to the caller: every change hands up a complete new one, built from the current
 * filter with one field replaced.
 */
import { iconUserGroup } from "~/common/icons";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { SearchMenu } from "./SearchMenu";
import { SearchMenuOptionButton } from "./SearchMenuOptionButton";
import { SearchMenuUserSelectButton } from "./SearchMenuSelectButton";
import { type GroupSearchFilter, isFilterEmpty } from "./search_filter";

interface SearchGroupMenuProps {
  readonly filter: GroupSearchFilter;
  readonly onChange: (filter: GroupSearchFilter) => void;
}

/** Narrows a search for groups. */
export function SearchGroupMenu({ filter, onChange }: SearchGroupMenuProps) {
  const { t } = useTranslation("pages.search_global.widgets.search_group_menu");
  // Choosing members means looking for users, so this chip goes when the profile disallows that.
  // The type chip stays.
  const isContactsHidden = useStoreSelector((state) => state.profile.disallowSearchUserName);
  // An undefined `onReset` hides the reset button, so it shows only while there is something to
  // take back.
  return (
    <SearchMenu onReset={isFilterEmpty(filter) ? undefined : () => onChange({})}>
      <GroupTypeButton filter={filter} onChange={onChange} />
      {!isContactsHidden && (
        <SearchMenuUserSelectButton
          label={t("member_included", "包含成员")}
          ids={filter.includeMemberIdList}
          onChange={(includeMemberIdList) => onChange({ ...filter, includeMemberIdList })}
        />
      )}
    </SearchMenu>
  );
}

/**
 * Unlike the buttons of the drive menu, this one merges by itself, because it gets the caller's
 * `onChange` unchanged. Passing only `{ groupType }` would drop the chosen members. A cleared type
 * arrives as undefined and overwrites the old one.
 */
function GroupTypeButton({ filter, onChange }: SearchGroupMenuProps) {
  const { t } = useTranslation("pages.search_global.widgets.search_menu_group_type_button");
  return (
    <SearchMenuOptionButton
      icon={iconUserGroup}
      label={t("group_type", "群聊类型")}
      options={[
        { label: t("private_group", "私有群"), value: "privateGroup" },
        { label: t("external_group", "外部群"), value: "externalGroup" },
        { label: t("joined_public_group", "已加入的公开群"), value: "joinedPublicGroup" },
        { label: t("unjoined_public_group", "未加入的公开群"), value: "unjoinedPublicGroup" },
      ]}
      value={filter.groupType}
      onChange={(groupType) => onChange({ ...filter, groupType })}
    />
  );
}
