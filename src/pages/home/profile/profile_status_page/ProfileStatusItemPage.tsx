/*
 * Edits one status, or makes a new one when no choice is given. The fields start from the item and
 * live in local state until saving, which builds a changed item from them and sends it with the
 * two flags of the choice. Saving and deleting both end in the same step, which tells the outcome
 * and closes the page only on success. For an organisation's status the picture and name are
 * fixed, and there is no deleting.
 */
import { useState } from "react";
import { StatusDeleteAction, StatusSaveAction } from "~/actions/me/status";
import { nav } from "~/base/nav";
import { translate } from "~/base/text";
import { showErrorToast } from "~/base/toast";
import { EmojiImageView } from "~/common/EmojiImageView";
import { performAndTell } from "~/common/perform_and_tell";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import type { Action } from "~/store/event_bus";
import type { StatusChoice } from "~/store/me/status";
import { currentState } from "~/store/store";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { NavCell } from "~/widgets/cell/NavCell";
import { SwitchCell } from "~/widgets/cell/SwitchCell";
import { CaptionedField } from "~/widgets/field/CaptionedField";
import { showConfirmDialog } from "~/widgets/lm_dialog/app_dialog";
import { useEntry } from "~/widgets/navigator/entry";
import { PictureTile } from "~/widgets/PictureTile";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { emojiPick } from "~/widgets/popup_menu/emoji_pick";

const NAME_LENGTH = 8;

/** A status of my own, or my settings for one of the organisation's. Without one, a new one. */
export function ProfileStatusItemPage({ choice }: { choice?: StatusChoice }) {
  const { t, languageTag } = useTranslation(
    "pages.home.profile.profile_status_page.profile_status_item_page",
  );
  // The id of this page's own entry, so that a late answer closes this page and not another one
  // opened since.
  const { id } = useEntry();
  const { item, isDefault, suitsMeetings } = choice ?? newChoice;
  // The same order as on the status card: the translation for the language in use, else the plain
  // text.
  const initialName = item.statusTextI18n[languageTag] || item.statusText;
  // Passed as a function so that the random pick happens once, when the page opens, and not again
  // on each render.
  const [emojiId, setEmojiId] = useState(() => item.statusEmojiId || anyEmojiId());
  const [name, setName] = useState(initialName);
  const [isMute, setMute] = useState(item.isMuteNotification);
  const [opensInMeetings, setOpensInMeetings] = useState(item.isMeetingStatusAutoOpen);

  // Leaving the picker without a choice keeps the present picture.
  const chooseEmoji = async (tile: HTMLElement) => setEmojiId((await emojiPick(tile)) ?? emojiId);
  const save = async () => {
    if (!emojiId) return showErrorToast(t("status_emoji.empty", "状态图标不能为空"));
    if (!name) return showErrorToast(t("status_text.empty", "状态名称不能为空"));
    // The name goes in only if it was edited. Otherwise a translated name would be written over
    // the plain text merely because a switch was changed. The meeting flag is forced to false for
    // a status of the member's own.
    const changed = dto.change(item, {
      ...(name !== initialName && renamed(item, name, languageTag)),
      statusEmojiId: emojiId,
      isMuteNotification: isMute,
      isMeetingStatusAutoOpen: isDefault && opensInMeetings,
    });
    const done = choice
      ? t("edit_user_status.successful", "编辑状态成功")
      : t("new_user_status.successful", "新建状态成功");
    await change(
      new StatusSaveAction({ choice: { item: changed, isDefault, suitsMeetings } }),
      done,
    );
  };
  // Needs a saved status, as it goes by statusId; the cell for it is shown only with a choice that
  // isn't a default one.
  const remove = async () => {
    const isSure = await showConfirmDialog({
      title: t("tips", "温馨提示"),
      content: t("delete_user_status.confirm", "你确定要删除该状态吗？删除后，将不可恢复！"),
    });
    if (!isSure) return;
    const done = t("delete_user_status.successful", "删除状态成功");
    await change(new StatusDeleteAction({ statusId: item.statusId }), done);
  };
  const change = async (action: Action, done: string) => {
    // This text lies outside the namespace given to useTranslation above, hence the whole path.
    const failed = translate(
      "pages.home.profile.profile_status_page.user_status_save.failed",
      "保存失败",
    );
    const { ok } = await performAndTell(action, { done, failed });
    if (ok) nav.close(id);
  };

  return (
    <PageNavBar
      title={choice ? t("edit_status", "编辑状态") : t("add_status", "新建状态")}
      actions={[
        { label: choice ? t("common.save", "保存") : t("common.confirm", "确定"), onTap: save },
      ]}
      safeArea
    >
      <PictureTile
        label={t("choose_emoji", "选择图标")}
        picture={emojiId && <EmojiImageView emojiId={emojiId} size={PictureTile.size} />}
        onTap={isDefault ? undefined : chooseEmoji}
      />
      <CaptionedField
        caption={t("status_name", "状态名称")}
        value={name}
        placeholder={t("please_input_sticker_group_name", "请输入状态的名称")}
        maxLength={NAME_LENGTH}
        onChanged={isDefault ? undefined : setName}
      />
      <div>
        <CellGroup>
          <SwitchCell
            title={t("mute_notification", "通知静音")}
            subtitle={t("auto_mute_after_open", "开启后，该状态开启时将关闭消息通知")}
            isOn={isMute}
            onChanged={setMute}
          />
          {suitsMeetings && (
            <SwitchCell
              title={t("meeting_auto_open", "会议期间自动开启")}
              subtitle={t("auto_change_after_open", "在会议中自动开启为“会议中”状态")}
              isOn={opensInMeetings}
              onChanged={setOpensInMeetings}
            />
          )}
        </CellGroup>
        {choice && !isDefault && (
          <CellGroup>
            <NavCell title={t("delete_user_status", "删除状态")} tone="danger" onTap={remove} />
          </CellGroup>
        )}
      </div>
    </PageNavBar>
  );
}

/**
 * One object for all new pages, so it must not be changed in place. A new status lasts one hour
 * unless another time is picked on its card.
 */
const newChoice: StatusChoice = {
  item: dto.make(dto.UserSetting_UserStatusItemSchema, {
    duration: dto.UserStatusDuration.DURATION_ONE_HOUR,
  }),
  isDefault: false,
  suitsMeetings: false,
};

/** Each new status begins with another one. */
function anyEmojiId(): string | undefined {
  // With 20 ids and a random 0.37, 7.4 is floored to index 7. An empty list gives index 0 and so
  // undefined: the tile has no picture, and saving asks for one.
  const { initIdList } = currentState().emoji;
  return initIdList[Math.floor(Math.random() * initIdList.length)];
}

/** A translation would hide the new name from those who read that language. */
function renamed(item: dto.UserSetting_UserStatusItem, statusText: string, languageTag: string) {
  // Takes out only the entry of the given language. Renaming { en: "Busy", fr: "Occupé" } to
  // "Away" in en leaves { fr: "Occupé" } with "Away" as the plain text: readers of en fall back to
  // the new name, readers of fr still see theirs.
  const { [languageTag]: _, ...statusTextI18n } = item.statusTextI18n;
  return { statusText, statusTextI18n };
}
