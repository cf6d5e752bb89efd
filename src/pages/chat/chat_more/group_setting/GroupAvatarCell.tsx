/*
 * Shows a group's picture in a row whose tap depends on what the member may do. Those who may
 * change the group's base info go to the edit page, others see the picture enlarged.
 */
import { ImagePreviewOpenAction } from "~/actions/media/media_gallery";
import { nav } from "~/base/nav";
import { AvatarImage } from "~/common/AvatarImage";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { canUpdateGroupBaseInfo } from "~/store/entries/chat_predicates";
import { getChat } from "~/store/entries/lookup";
import { emit } from "~/store/store";
import { AvatarCell } from "~/widgets/cell/AvatarCell";

export function GroupAvatarCell({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.chat_more.group_setting");
  const image = useStoreSelector(
    (state) => getChat(state, chatId)?.chatBase?.groupBase.groupAvatar,
    [chatId],
  );
  const canUpdate = useStoreSelector(
    (state) => canUpdateGroupBaseInfo(getChat(state, chatId)),
    [chatId],
  );
  // An image record can exist with an empty uri, which counts as having no picture. A member
  // without the right to edit then gets no tap handler at all.
  const hasImage = image !== undefined && image.image.uri !== "";
  const edit = () => nav.push("/chat/groupSetting/avatarEdit", { chatId });
  const show = () => emit(new ImagePreviewOpenAction({ image }));
  return (
    <AvatarCell
      title={t("group_avatar", "群头像")}
      avatar={image}
      fallback={<AvatarImage whose="group" size={54} radius={4} />}
      onTap={canUpdate ? edit : hasImage ? show : undefined}
    />
  );
}
