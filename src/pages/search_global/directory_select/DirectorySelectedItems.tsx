import { nav } from "~/base/nav";
import { iconFileFolder, iconRightArrow } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import { useTranslation } from "~/common/useTranslation";
import { TapRow } from "~/widgets/TapRow";
import styles from "./DirectorySelectedItems.module.css";
import { useDirectorySelect } from "./directory_select_controller";

/**
 * Counts the chosen folders, and leads to them. It has its place as soon as there is something to choose, or
 * the rows below would move after the first tap on one of them.
 */
export function DirectorySelectedItems({ onConfirm }: { readonly onConfirm: () => void }) {
  const { t } = useTranslation(
    "pages.search_global.widgets.search_directory_selector.widgets.selected_items",
  );
  const { length: count } = useDirectorySelect().chosen;
  const showAll = async () => {
    if (await nav.push("/searchGlobal/directories/selected").result) onConfirm();
  };
  return (
    <TapRow className={styles.bar} onTap={count > 0 ? () => void showAll() : undefined}>
      <LmIcon icon={iconFileFolder} size={scaledFontSize(36)} />
      <span className={styles.count}>
        {t("selected_directory_counter", "已选择 {{count}} 个文件夹", { count })}
      </span>
      {count > 0 && <LmIcon icon={iconRightArrow} size={scaledFontSize(18)} />}
    </TapRow>
  );
}
