/*
 * Lists the member's own data in two groups: picture and code card, which react to taps, and name,
 * organisation and department, which can just be read and selected. The values come from
 * useOwnFacts. Changing the picture is left to ownPictureChange, which saves through the store and
 * does its own reporting, so the page waits for nothing.
 */
import { ImagePreviewOpenAction } from "~/actions/media/media_gallery";
import { nav } from "~/base/nav";
import { iconQrcode } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import { useTranslation } from "~/common/useTranslation";
import { OwnPicture } from "~/pages/home/profile/OwnPicture";
import { useOwnFacts } from "~/pages/home/profile/useOwnFacts";
import { emit } from "~/store/store";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { ListCell } from "~/widgets/cell/ListCell";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { ownPictureChange } from "./own_picture_change";

/** What the organisation knows me by. Only the picture is mine to choose. */
export function ProfileInfoPage() {
  const { t } = useTranslation("pages.home.profile.profile_info");
  const { userBase, name, orgName, departmentName } = useOwnFacts();
  // Used twice, as the title of the row and as the label of the picture inside it.
  const picture = t("profile_photo", "头像");
  // The first row has two taps: the picture itself opens the preview, the row around it starts the
  // change. OwnPicture passes this one on just when there is a picture, so the preview isn't
  // offered for the sign in its place.
  const show = () => emit(new ImagePreviewOpenAction({ image: userBase?.userAvatar }));
  return (
    <PageNavBar title={t("title", "个人信息")} safeArea>
      <CellGroup>
        <ListCell
          title={picture}
          value={<OwnPicture size="54px" label={picture} onTap={show} />}
          valueWhole
          onTap={() => void ownPictureChange()}
        />
        <ListCell
          title={t("my_qr_code", "二维码名片")}
          value={<LmIcon icon={iconQrcode} size={scaledFontSize(20)} />}
          onTap={() => nav.push("/home/profile/qrCode")}
        />
      </CellGroup>
      <CellGroup>
        <ListCell title={t("name", "姓名")} value={name} valueSelectable />
        <ListCell title={t("org", "组织")} value={orgName} valueMaxLines={3} valueSelectable />
        <ListCell
          title={t("common.department", "部门")}
          value={departmentName}
          valueMaxLines={3}
          valueSelectable
        />
      </CellGroup>
    </PageNavBar>
  );
}
