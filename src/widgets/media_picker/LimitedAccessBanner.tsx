/*
 * Draws a warning that is one large button, and a tap calls the controller's widen without waiting
 * for it. It doesn't check whether access is limited, so whoever renders it decides when it
 * belongs on the page.
 */
import { iconRightArrow, iconWarning } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { useTranslation } from "~/common/useTranslation";
import styles from "./LimitedAccessBanner.module.css";
import { useMediaPickerController } from "./media_picker_controller";

/** Says that there may be more than the app sees. A tap lets it see more. */
export function LimitedAccessBanner() {
  const { t } = useTranslation("widgets.lm_media_picker");
  // Takes the controller alone, as nothing of the picker's state is shown here.
  const controller = useMediaPickerController();
  return (
    <button type="button" className={styles.banner} onClick={() => void controller.widen()}>
      <LmIcon icon={iconWarning} className={styles.warning} />
      <span className={styles.text}>
        {t("access_all_tip", "你已设置应用只能访问设备部分资源，建议允许访问「所有资源」")}
      </span>
      <LmIcon icon={iconRightArrow} size={18} className={styles.arrow} />
    </button>
  );
}
