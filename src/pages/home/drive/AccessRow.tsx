import { accessLevelText } from "~/common/access_level";
import { iconRightArrow } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import { useStoreSelector } from "~/common/useStoreSelector";
import * as dto from "~/dto";
import { AwaitedCell } from "~/widgets/AwaitedView";
import { ItemCell } from "~/widgets/item_cell/ItemCell";
import { itemFacts } from "~/widgets/item_cell/item_facts";
import { TapRow } from "~/widgets/TapRow";
import styles from "./AccessRow.module.css";
import { accessSubject } from "./access_subject";

interface AccessRowProps {
  readonly entry: dto.DriveNodeAccess;
  /** Without it the row only informs. */
  readonly onTap?: () => void;
  /** A tap only says why this can't be changed. */
  readonly isFixed?: boolean;
}

/** Someone with access, and what they may do. Nobody is left out because their record is still on its way. */
export function AccessRow({ entry, onTap, isFixed }: AccessRowProps) {
  const { access } = entry;
  const subject = accessSubject(entry);
  const isKnown = useStoreSelector(
    (state) => subject && itemFacts(state, subject).name !== "",
    [subject?.type, subject?.id],
  );
  if (!subject) return null;
  const isFileOwner = access === dto.DriveAccess.DRIVE_ACCESS_OWNER;
  return (
    <TapRow onTap={onTap} className={styles.row}>
      <span className={styles.subject}>
        {isKnown ? <ItemCell item={subject} isFileOwner={isFileOwner} /> : <AwaitedCell />}
      </span>
      <span className={isFixed ? styles.fixed : styles.level}>
        {accessLevelText(access)}
        {onTap && <LmIcon icon={iconRightArrow} size={scaledFontSize(16)} />}
      </span>
    </TapRow>
  );
}
