/*
 * Serves both making a new sticker group and editing an existing one, told apart by whether an id
 * was passed in. The form lays local state over the group in the store: a picked file and typed
 * text win, and what is stored shows until then. Confirming runs one of two handlers, which share
 * the upload step and hand the resulting avatar and the name to an action. The page closes only
 * when that action reports success, so after a failure the input is still there for another try.
 */
import { useState } from "react";
import { StickerGroupCreateAction, StickerGroupUpdateAction } from "~/actions/messages/sticker";
import { nav } from "~/base/nav";
import { showErrorToast, showLoading } from "~/base/toast";
import { performAndTell } from "~/common/perform_and_tell";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { getStickerGroup } from "~/store/messages/sticker";
import { imageUpload } from "~/transfer";
import { CaptionedField } from "~/widgets/field/CaptionedField";
import { useEntry } from "~/widgets/navigator/entry";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { StickerGroupIcon } from "./StickerGroupIcon";

const NAME_LENGTH = 6;

/** The picture and the name of one of my groups of stickers, or of a new one. */
export function StickerGroupInfoPage({ stickerGroupId = "" }: { stickerGroupId?: string }) {
  const { t } = useTranslation("pages.chat.sticker_group_info");
  const entry = useEntry();
  const group = useStoreSelector(
    (state) => getStickerGroup(state, stickerGroupId),
    [stickerGroupId],
  );
  const [picture, setPicture] = useState<File>();
  const [typed, type] = useState<string>();
  // Undefined means that nothing was typed yet, so the stored name shows. Clearing the field gives
  // "", which ?? lets through, so an emptied field stays empty instead of springing back to the
  // old name.
  const name = typed ?? group?.stickerGroupName ?? "";
  const isNew = !stickerGroupId;

  /** Whatever is told in the end takes the sign away, so that a second tap doesn't do all of it again. */
  const upload = async () => {
    showLoading(t("uploading", "正在上传..."));
    // As it is: a copy of one that is cut out would stand in a white box.
    return picture ? imageUpload(picture, { largeSize: 0 }) : group?.stickerGroupAvatar;
  };
  const create = async () => {
    // A new group has no earlier avatar to fall back on, so a picture is required here. Both
    // checks come before the upload, and an incomplete form sends nothing.
    if (!picture) return showErrorToast(t("sticker_group_avatar_is_empty", "请选择本地图片"));
    if (!name) return nameMissingTell();
    const stickerGroupAvatar = await upload();
    if (!stickerGroupAvatar) {
      return showErrorToast(t("sticker_group_avatar_upload_failed", "表情包分组图标上传失败"));
    }
    const look = { stickerGroupName: name, stickerGroupAvatar };
    const { ok } = await performAndTell(new StickerGroupCreateAction(look), {
      done: t("sticker_group_create_successful", "添加表情包分组成功"),
      failed: t("sticker_group_create_failed", "添加表情包分组失败"),
    });
    if (ok) nav.close(entry.id);
  };
  const edit = async () => {
    // With no new picture this gives back the avatar the group already has, without a transfer. An
    // empty result therefore means either a failed upload or a group that has no avatar in the
    // store.
    const stickerGroupAvatar = await upload();
    if (!stickerGroupAvatar) {
      return showErrorToast(t("sticker_group_avatar_get_failed", "表情包分组图标获取失败"));
    }
    if (!name) return nameMissingTell();
    const look = { stickerGroupName: name, stickerGroupAvatar };
    const { ok } = await performAndTell(new StickerGroupUpdateAction({ stickerGroupId, ...look }), {
      done: t("edit_successful", "编辑成功"),
      failed: t("edit_failed", "编辑失败"),
    });
    if (ok) nav.close(entry.id);
  };
  const nameMissingTell = () =>
    showErrorToast(t("sticker_group_name_is_empty", "表情包分组名称不能为空"));

  return (
    <PageNavBar
      title={
        isNew ? t("add_sticker_group", "添加表情包分组") : t("edit_sticker_group", "编辑表情包分组")
      }
      actions={[{ label: t("common.confirm", "确定"), onTap: isNew ? create : edit }]}
    >
      <StickerGroupIcon
        image={group?.stickerGroupAvatar}
        picture={picture}
        onPicture={setPicture}
      />
      <CaptionedField
        caption={t("group_name", "分组名称")}
        value={name}
        placeholder={t("please_input_sticker_group_name", "请输入表情包分组的名称")}
        maxLength={NAME_LENGTH}
        onChanged={type}
      />
    </PageNavBar>
  );
}
