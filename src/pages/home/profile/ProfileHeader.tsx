/*
 * Builds the top of the profile from three parts that can be tapped: a row with picture, name,
 * badges and organisation, then the status, then the introduction. The row leads to the info page
 * and the introduction opens its editor. The picture gets no tap of its own here, so that the row
 * has one meaning throughout.
 */
import { nav } from "~/base/nav";
import { iconRightArrow } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import { useTranslation } from "~/common/useTranslation";
import { LmCommonUserTagBadges } from "~/widgets/lm_tag_badges/LmCommonUserTagBadges";
import { TapRow } from "~/widgets/TapRow";
import { introEdit } from "./intro_edit";
import { OwnPicture } from "./OwnPicture";
import { OwnStatus } from "./OwnStatus";
import styles from "./ProfileHeader.module.css";
import { useOwnFacts } from "./useOwnFacts";

/** How others see me. */
export function ProfileHeader() {
  const { t } = useTranslation("pages.home.profile.widgets.profile_header");
  const { userBase, name, orgName } = useOwnFacts();
  // An absent introduction becomes an empty string, which serves twice: the editor starts blank,
  // and the button shows its hint instead.
  const intro = userBase?.userIntro.introText ?? "";
  return (
    <header className={styles.header}>
      <TapRow className={styles.person} onTap={() => nav.push("/home/profile/info")}>
        <OwnPicture size={scaledFontSize(60)} />
        <div className={styles.names}>
          <div className={styles.line}>
            <span className={styles.name}>{name}</span>
            <LmCommonUserTagBadges userBase={userBase} hideStatus />
          </div>
          <p className={styles.org}>{orgName}</p>
        </div>
        <LmIcon icon={iconRightArrow} size={scaledFontSize(16)} />
      </TapRow>
      <OwnStatus />
      <button type="button" className={styles.intro} onClick={() => introEdit(intro)}>
        {intro || t("edit_personal_intro", "点击编辑个性签名")}
      </button>
    </header>
  );
}
