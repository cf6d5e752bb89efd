/*
 * Shows the two privacy ranges of the user setting and leads to the page that edits each. It
 * changes nothing itself: both values are read from the store, so a range changed on its own page
 * shows here once the store has it. The label functions turn a range type into its text.
 */
import { nav } from "~/base/nav";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { ListCell } from "~/widgets/cell/ListCell";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { contactRangeNames, disabledRangeNames } from "./range_names";

/** Who may write to me and work with me, and who may not. */
export function PrivacySettingPage() {
  const { t } = useTranslation("pages.home.profile.privacy_setting.privacy_setting_page");
  // Until the store has a user setting, both values stay undefined, yet the cells can already be
  // tapped.
  const setting = useStoreSelector(({ profile }) => profile.userSetting);
  return (
    <PageNavBar title={t("privacy", "隐私")} safeArea>
      <CellGroup>
        <ListCell
          title={t("contact_range", "谁可以与我私聊和协作")}
          value={setting && contactRangeNames()[setting.collaborationRange.userRangeType]}
          valueWhole
          onTap={() => nav.push("/home/profile/setting/privacy/contactRange")}
        />
        <ListCell
          title={t("contact_disabled_range", "谁禁止与我私聊或协作")}
          value={setting && disabledRangeNames()[setting.disallowCollaborationRange.userRangeType]}
          valueWhole
          onTap={() => nav.push("/home/profile/setting/privacy/contactDisabledRange")}
        />
      </CellGroup>
    </PageNavBar>
  );
}
