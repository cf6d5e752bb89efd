/*
 * Lists the places one can go to from the profile, in two groups of cells. Three cells push a
 * page, while the card and the file transfer cell work on the member's own user id: one opens the
 * card of that user, the other emits an action that goes to the chat with that same user.
 */
import { GoToChatAction } from "~/actions/messages/go_to_chat";
import { nav } from "~/base/nav";
import { iconFolder, iconIdCard, iconQrcode, iconSettings, iconStar } from "~/common/icons";
import { openUserCard } from "~/common/UserCardTap";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { emit } from "~/store/store";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { ListCell } from "~/widgets/cell/ListCell";

export function ProfileList() {
  const { t } = useTranslation("pages.home.profile.widgets.profile_list");
  // Falls back to an empty string while the store has no id, so that both users of it get a
  // string. It is read at render, and a tap uses the id of the last render.
  const userId = useStoreSelector(({ profile }) => profile.userId) ?? "";
  return (
    <>
      <CellGroup>
        <ListCell
          icon={iconQrcode}
          title={t("qr_code", "二维码名片")}
          onTap={() => nav.push("/home/profile/qrCode")}
        />
        <ListCell
          icon={iconIdCard}
          title={t("personal_card", "个人名片")}
          onTap={() => openUserCard(userId)}
        />
        <ListCell
          icon={iconFolder}
          title={t("file_transfer", "文件传输助手")}
          onTap={() => emit(new GoToChatAction({ userId, moveToTop: true }))}
        />
        <ListCell
          icon={iconStar}
          title={t("favorite", "收藏")}
          onTap={() => nav.push("/home/profile/favorite")}
        />
      </CellGroup>
      <CellGroup>
        <ListCell
          icon={iconSettings}
          title={t("settings", "设置")}
          onTap={() => nav.push("/home/profile/setting")}
        />
      </CellGroup>
    </>
  );
}
