/*
 * Draws one row of a file's details with the avatars of those who have access. The access entries
 * become subjects, the first 20 of them become avatars, and a tap is left to the caller's onTap.
 */
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { accessSubject } from "~/pages/home/drive/access_subject";
import { ListCell } from "~/widgets/cell/ListCell";
import { ItemAvatar } from "~/widgets/item_cell/ItemAvatar";
import { itemKey } from "~/widgets/item_cell/item";
import styles from "./ShareListCell.module.css";

interface ShareListCellProps {
  readonly entries: readonly dto.DriveNodeAccess[];
  readonly onTap: () => void;
}

/** The pictures of those who have access, as far as there is room. */
export function ShareListCell({ entries, onTap }: ShareListCellProps) {
  const { t } = useTranslation("pages.home.drive.file_detail_page.widgets.file_detail_content");
  // An entry without a subject becomes an empty array here and falls away. The cut to MOST_SHOWN
  // comes later, so it takes up no room.
  const subjects = entries.flatMap((entry) => accessSubject(entry) ?? []);
  return (
    <ListCell
      title={t("share_list", "共享列表")}
      value={
        <span className={styles.strip}>
          {subjects.slice(0, MOST_SHOWN).map((subject) => (
            <ItemAvatar key={itemKey(subject)} item={subject} size={40} />
          ))}
        </span>
      }
      onTap={onTap}
    />
  );
}

/** No phone has room for more. */
const MOST_SHOWN = 20;
