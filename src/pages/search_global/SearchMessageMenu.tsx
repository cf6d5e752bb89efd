/*
 * Puts together the chips that narrow a message search: sender, chat, kind of message, kind of
 * chat and time. It keeps no state: each chip reports its own field, `change` lays that field over
 * the present filter, and the parent gets the whole result. The short form leaves out the two
 * chips for kinds.
 */
import { iconMessage, iconUserGroup } from "~/common/icons";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { SearchMenu } from "./SearchMenu";
import { SearchMenuOptionButton } from "./SearchMenuOptionButton";
import { SearchMenuChatSelectButton, SearchMenuUserSelectButton } from "./SearchMenuSelectButton";
import { SearchMenuTimeButton } from "./SearchMenuTimeButton";
import { isFilterEmpty, type SearchFilter } from "./search_filter";

interface SearchMessageMenuProps {
  readonly filter: SearchFilter;
  /**
   * Gets a complete filter from the menu, not just the field that changed.
   */
  readonly onChange: (filter: SearchFilter) => void;
  /** Without the kinds of messages and chats. */
  readonly isShort?: boolean;
}

/** Narrows a search for messages. */
export function SearchMessageMenu({ filter, onChange, isShort }: SearchMessageMenuProps) {
  const { t } = useTranslation("pages.search_global.widgets.search_message_menu");
  const isContactsHidden = useStoreSelector((state) => state.profile.disallowSearchUserName);
  // Fields that are not named keep their value. With { senderIdList: ["a"] } and a change of {
  // chatIdList: ["b"] }, the parent gets both lists. Clearing the time passes { time: undefined },
  // which overwrites the old range because the key is there.
  const change = (fields: SearchFilter) => onChange({ ...filter, ...fields });
  // The reset is offered when there is something to reset, and sends an empty filter that replaces
  // all fields at once.
  return (
    <SearchMenu onReset={isFilterEmpty(filter) ? undefined : () => onChange({})}>
      {!isContactsHidden && (
        <SearchMenuUserSelectButton
          label={t("from_user", "来自用户")}
          ids={filter.senderIdList}
          onChange={(senderIdList) => change({ senderIdList })}
        />
      )}
      <SearchMenuChatSelectButton
        label={t("chat_in", "所在聊天")}
        ids={filter.chatIdList}
        onChange={(chatIdList) => change({ chatIdList })}
      />
      {!isShort && (
        <>
          <MsgTypeButton filter={filter} onChange={change} />
          <ChatTypeButton filter={filter} onChange={change} />
        </>
      )}
      <SearchMenuTimeButton time={filter.time} onChange={(time) => change({ time })} />
    </SearchMenu>
  );
}

/**
 * Takes the menu's props, but its onChange is the menu's `change`, so it may send its one field
 * and leave the merging to the menu.
 */
function MsgTypeButton({ filter, onChange }: SearchMessageMenuProps) {
  const { t } = useTranslation("pages.search_global.widgets.search_menu_msg_type_button");
  const { FILE, IMAGE, VIDEO, GROUP_ANNOUNCEMENT } = dto.MsgType;
  // The option button deals in one value while the filter holds a list. The first entry is read as
  // the value, and a choice is wrapped again: IMAGE becomes [IMAGE], and undefined becomes [].
  return (
    <SearchMenuOptionButton
      icon={iconMessage}
      label={t("message_type", "消息类型")}
      options={[
        { label: t("file_message", "文件消息"), value: FILE },
        { label: t("image_message", "图片消息"), value: IMAGE },
        { label: t("video_message", "视频消息"), value: VIDEO },
        { label: t("group_announcement_message", "群公告消息"), value: GROUP_ANNOUNCEMENT },
      ]}
      value={filter.msgTypeList?.[0]}
      onChange={(type) => onChange({ msgTypeList: type === undefined ? [] : [type] })}
    />
  );
}

/**
 * Works as the button for message types does, with a list of at most one chat type. Its onChange
 * sends that one field to be merged too.
 */
function ChatTypeButton({ filter, onChange }: SearchMessageMenuProps) {
  const { t } = useTranslation("pages.search_global.widgets.search_menu_chat_type_button");
  // Undefined is compared explicitly, so that an enum value that is falsy would still count as a
  // choice.
  return (
    <SearchMenuOptionButton
      icon={iconUserGroup}
      label={t("chat_type", "聊天类型")}
      options={[
        { label: t("private", "私聊"), value: dto.ChatType.PRIVATE },
        { label: t("group", "群聊"), value: dto.ChatType.GROUP },
      ]}
      value={filter.chatTypeList?.[0]}
      onChange={(type) => onChange({ chatTypeList: type === undefined ? [] : [type] })}
    />
  );
}
