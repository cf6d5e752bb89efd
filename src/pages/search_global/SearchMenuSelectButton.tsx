/** Narrow a search to some people or chats. */
import { iconUser, iconUserGroup } from "~/common/icons";
import { useTranslation } from "~/common/useTranslation";
import { type ChatSelectorOptions, chatSelect } from "~/widgets/lm_chat_selector/chat_select";
import { SearchFilterChip } from "~/widgets/search_filter/SearchFilterChip";

interface SelectButtonProps {
  readonly label: string;
  /**
   * When it is left out, both buttons take an empty list, and the chip then gets no chosen text.
   */
  readonly ids?: readonly string[];
  /**
   * Gets the whole new choice, which replaces the old one. Clearing the chip sends an empty list.
   */
  readonly onChange: (ids: readonly string[]) => void;
}

export function SearchMenuUserSelectButton({ label, ids = [], onChange }: SelectButtonProps) {
  const { t } = useTranslation("pages.search_global.widgets.search_menu_user_select_button");
  const choose = () => idsChoose("USER", ids, { title: label, from: "contacts" }, onChange);
  return (
    <SearchFilterChip
      icon={iconUser}
      label={label}
      chosen={
        ids.length > 0
          ? t("some_user_selected", "已选{{count}}名用户", { count: ids.length })
          : undefined
      }
      onTap={() => void choose()}
      onClear={() => onChange([])}
    />
  );
}

export function SearchMenuChatSelectButton({ label, ids = [], onChange }: SelectButtonProps) {
  const { t } = useTranslation("pages.search_global.widgets.search_menu_chat_select_button");
  const choose = () => idsChoose("GROUP", ids, { title: label, from: "recent" }, onChange);
  return (
    <SearchFilterChip
      icon={iconUserGroup}
      label={label}
      chosen={
        ids.length > 0
          ? t("some_chat_selected", "已选{{count}}个聊天", { count: ids.length })
          : undefined
      }
      onTap={() => void choose()}
      onClear={() => onChange([])}
    />
  );
}

/**
 * Opens the selector for one kind of chat and hands back bare ids. Both buttons go through it and
 * differ in the kind, the title and the source they start from.
 */
async function idsChoose(
  type: "USER" | "GROUP",
  ids: readonly string[],
  options: Pick<ChatSelectorOptions, "title" | "from">,
  onChange: (ids: readonly string[]) => void,
): Promise<void> {
  // The selector wants the kind beside each id, so the present choice is given back to it in that
  // shape and stays marked.
  const selected = ids.map((id) => ({ type, id }));
  const chosen = await chatSelect({ ...options, types: [type], multiple: true, selected });
  // No answer and an empty answer both leave the filter as it was. With ids ["a"] and an answer of
  // [], onChange does not run and "a" stays; onClear is what empties the choice.
  if (chosen?.length) onChange(chosen.map(({ id }) => id));
}
