import { useState } from "react";
import { StickerGroupUpdateAction } from "~/actions/messages/sticker";
import { nav } from "~/base/nav";
import { showErrorToast, showSuccessToast } from "~/base/toast";
import { AvatarImage } from "~/common/AvatarImage";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { getStickerGroup } from "~/store/messages/sticker";
import { perform } from "~/store/store";
import { TextField } from "~/widgets/field/TextField";
import { useEntry } from "~/widgets/navigator/entry";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import styles from "./StickerGroupInfoPage.module.css";

const NAME_LENGTH = 6;

/** The name of one of my groups of stickers, below its picture. */
export function StickerGroupInfoPage({ stickerGroupId }: { stickerGroupId: string }) {
  const { t } = useTranslation("pages.chat.sticker_group_info");
  const entry = useEntry();
  const group = useStoreSelector(
    (state) => getStickerGroup(state, stickerGroupId),
    [stickerGroupId],
  );
  const [typed, type] = useState<string>();
  const { stickerGroupAvatar, stickerGroupName = "" } = group ?? {};
  const name = typed ?? stickerGroupName;

  const save = async () => {
    if (!stickerGroupAvatar) {
      return showErrorToast(t("sticker_group_avatar_get_failed", "表情包分组图标获取失败"));
    }
    if (!name) {
      return showErrorToast(t("sticker_group_name_is_empty", "表情包分组名称不能为空"));
    }
    const look = { stickerGroupName: name, stickerGroupAvatar };
    const { ok, reason } = await perform(new StickerGroupUpdateAction({ stickerGroupId, ...look }));
    if (!ok) return showErrorToast(reason ?? t("edit_failed", "编辑失败"));
    nav.close(entry.id);
    showSuccessToast(t("edit_successful", "编辑成功"));
  };
  return (
    <PageNavBar
      title={t("edit_sticker_group", "编辑表情包分组")}
      actions={[{ label: t("common.confirm", "确定"), onTap: save }]}
    >
      <div className={styles.picture}>
        <AvatarImage image={stickerGroupAvatar} size={100} radius={20} />
      </div>
      <div className={styles.name}>
        <h2 className={styles.caption}>{t("group_name", "分组名称")}</h2>
        <TextField
          value={name}
          placeholder={t("please_input_sticker_group_name", "请输入表情包分组的名称")}
          maxLength={NAME_LENGTH}
          onChanged={type}
        />
      </div>
    </PageNavBar>
  );
}
