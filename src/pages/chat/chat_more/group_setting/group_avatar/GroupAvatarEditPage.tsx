/*
 * Edits a draft of a group's picture and saves it. The draft holds the values of all three kinds
 * at once, so switching tabs loses nothing; the tab in use is the draft's type, and the preview
 * and the save both go by it. Each tab reports its part through a callback that is merged into the
 * draft. The members are prepared once when the page opens, and saving waits for that.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { GroupMemberSearchAction } from "~/actions/groups/group_member_search";
import { UserFetchAction } from "~/actions/records";
import { nav } from "~/base/nav";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { getChat } from "~/store/entries/lookup";
import { currentState, emit, perform } from "~/store/store";
import { anyAvatarColor } from "~/widgets/group_create/avatar_drawing";
import { useEntry } from "~/widgets/navigator/entry";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { TabBar } from "~/widgets/TabBar";
import { AvatarMembers } from "./AvatarMembers";
import { AvatarPicture } from "./AvatarPicture";
import { AvatarText } from "./AvatarText";
import { GroupAvatarPreview } from "./GroupAvatarPreview";
import { avatarColorRead, type GroupAvatar, groupAvatarSave, groupPicture } from "./group_avatar";
import styles from "./group_avatar.module.css";

const { GROUP_AVATAR_CUSTOM, GROUP_AVATAR_MEMBER, GROUP_AVATAR_TEXT } = dto.GroupAvatarType;

/** So many have room on a picture. */
const MOST_MEMBERS = 9;

/** A group's picture: one of the device, those of its members, or a text. */
export function GroupAvatarEditPage({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.chat_more.group_setting.group_avatar_edit");
  const { id } = useEntry();
  // Read from the store only once, so later changes of the group don't overwrite what is being
  // edited.
  const [avatar, setAvatar] = useState(() => avatarOf(chatId));
  // Kept apart from the draft's text: the field starts empty, while the preview shows the text
  // that the group already has until something is typed.
  const [typed, type] = useState("");
  // Also true after a search that found nobody or failed, so that the other kinds can still be
  // saved.
  const [hasMembers, setHasMembers] = useState(false);
  const hasPicture = useStoreSelector(
    (state) => groupPicture(state, chatId) !== undefined,
    [chatId],
  );
  // Only the custom kind can have nothing to save: neither a newly chosen picture nor one that the
  // group already has.
  const isNothing = avatar.type === GROUP_AVATAR_CUSTOM && !avatar.picture && !hasPicture;
  // Merges into the newest draft and not the one of this render, so the members that arrive after
  // a wait don't undo a choice made in the meantime.
  const change = (changes: Partial<GroupAvatar>) =>
    setAvatar((avatar) => ({ ...avatar, ...changes }));
  const membersLoad = useEffectEvent(async () => {
    const { memberIds } = avatar;
    // Known members only need their records for the preview, and nothing waits for these. Without
    // any, the group's first members are put into the draft.
    if (memberIds.length > 0) emit(new UserFetchAction({ userIds: memberIds }));
    else change({ memberIds: await firstMemberIds(chatId) });
    setHasMembers(true);
  });
  useEffect(() => void membersLoad(), []);
  const save = async () => {
    // Closes the page only after a successful save; otherwise it stays open with the draft intact.
    if (await groupAvatarSave(chatId, avatar)) nav.close(id);
  };

  return (
    <PageNavBar
      title={t("title", "修改头像")}
      actions={[
        { label: t("common.save", "保存"), disabled: !hasMembers || isNothing, onTap: save },
      ]}
      safeArea
    >
      <GroupAvatarPreview chatId={chatId} avatar={avatar} />
      <TabBar
        isEven
        tabs={[
          { tab: GROUP_AVATAR_CUSTOM, name: t("custom_tab", "自定义头像") },
          { tab: GROUP_AVATAR_MEMBER, name: t("member_tab", "成员头像") },
          { tab: GROUP_AVATAR_TEXT, name: t("text_tab", "文字头像") },
        ]}
        current={avatar.type}
        onSelect={(type) => change({ type })}
      />
      <div className={styles.tab}>
        {avatar.type === GROUP_AVATAR_CUSTOM && (
          <AvatarPicture onPicture={(picture) => change({ picture })} />
        )}
        {avatar.type === GROUP_AVATAR_MEMBER && (
          <AvatarMembers
            chatId={chatId}
            memberIds={avatar.memberIds}
            maxCount={MOST_MEMBERS}
            onChange={(memberIds) => change({ memberIds })}
          />
        )}
        {avatar.type === GROUP_AVATAR_TEXT && (
          <AvatarText
            typed={typed}
            color={avatar.color}
            onText={(text) => {
              // The field needs its own copy and the draft another, from which the preview is
              // drawn.
              type(text);
              change({ text });
            }}
            onColor={(color) => change({ color })}
          />
        )}
      </div>
    </PageNavBar>
  );
}

/**
 * Starts on the custom kind whatever the group uses now, but takes over its text, its colour and,
 * if its picture is made of members, their ids.
 */
function avatarOf(chatId: string): GroupAvatar {
  const { groupAvatarType, groupAvatarMember, groupAvatarText } =
    getChat(currentState(), chatId)?.chatInfo?.groupInfo ??
    dto.emptyOf(dto.ChatInfo_GroupInfoSchema);
  // A colour with the opacity in front is reduced to its last six digits, "#FF112233" to
  // "#112233"; one that can't be read gives way to any of the avatar colours.
  return {
    type: GROUP_AVATAR_CUSTOM,
    memberIds: groupAvatarType === GROUP_AVATAR_MEMBER ? groupAvatarMember.userIdList : [],
    text: groupAvatarText.avatarText,
    color: avatarColorRead(groupAvatarText.avatarColor) ?? anyAvatarColor(),
  };
}

/**
 * Searches with an empty text from the start for at most nine members. A failure gives an empty
 * list and isn't told here.
 */
async function firstMemberIds(chatId: string): Promise<string[]> {
  const limit = BigInt(MOST_MEMBERS);
  const found = await perform(new GroupMemberSearchAction({ chatId, search: "", skip: 0n, limit }));
  return found.ok ? found.value.items.map(({ user }) => user.userId) : [];
}
