import { ImagePreviewOpenAction } from "~/actions/media/media_gallery";
import { iconUserGroup } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { getChat } from "~/store/entries/lookup";
import { emit } from "~/store/store";
import { AvatarCell } from "~/widgets/cell/AvatarCell";
import styles from "./GroupAvatarCell.module.css";

export function GroupAvatarCell({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.chat_more.group_setting");
  const image = useStoreSelector(
    (state) => getChat(state, chatId)?.chatBase?.groupBase.groupAvatar,
    [chatId],
  );
  const hasImage = image !== undefined && image.image.uri !== "";
  return (
    <AvatarCell
      title={t("group_avatar", "群头像")}
      avatar={image}
      fallback={
        <span className={styles.none}>
          <LmIcon icon={iconUserGroup} size={32} />
        </span>
      }
      onTap={hasImage ? () => emit(new ImagePreviewOpenAction({ image })) : undefined}
    />
  );
}
