import type { ReactNode } from "react";
import { iconRightArrow } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import { useLongPress } from "~/common/useLongPress";
import { copyOffer, LmSelectableText } from "~/widgets/LmSelectableText";
import { TapRow } from "~/widgets/TapRow";
import styles from "./ListCell.module.css";

export interface ListCellProps {
  readonly icon?: string;
  readonly title?: ReactNode;
  /** A second line; shown only with a title. */
  readonly subtitle?: ReactNode;
  /** What stands at the end of the row: a text, a switch, a picture. */
  readonly value?: ReactNode;
  /** A long press copies the value, which must be a text then, or else this text. */
  readonly valueSelectable?: boolean | string;
  /** One that may take several stands below the title where it has no room beside it. */
  readonly valueMaxLines?: number;
  /** The value is a switch, a picture or a few words and never cut: the title makes room for it. */
  readonly valueWhole?: boolean;
  readonly showArrow?: boolean;
  readonly onTap?: () => void;
  /** For other colours and paddings. */
  readonly className?: string;
}

/** A row of a details or settings page. Without `onTap` it only informs. */
export function ListCell({
  icon,
  title,
  subtitle,
  value,
  valueSelectable = false,
  valueMaxLines = 1,
  valueWhole = false,
  onTap,
  showArrow = onTap !== undefined,
  className = "",
}: ListCellProps) {
  const valueStyle = valueMaxLines > 1 ? styles.value : styles.line;
  const copied = valueSelectable === true ? String(value) : valueSelectable;
  // All of a row that one can tap is its button, which has the long press too.
  const press = useLongPress((at) => copied && copyOffer(at, copied));
  return (
    <TapRow
      kind="setting"
      className={`${styles.cell} ${className}`}
      onTap={onTap}
      press={onTap && copied ? press : undefined}
    >
      {icon && <LmIcon icon={icon} size={scaledFontSize(24)} className={styles.icon} />}
      <div className={styles.content} data-roomy={valueWhole || valueMaxLines > 1 || undefined}>
        {title && (
          <div className={styles.titles}>
            <div className={styles.title}>{title}</div>
            {subtitle && <div className={styles.subtitle}>{subtitle}</div>}
          </div>
        )}
        {value && (
          <div
            className={valueWhole ? styles.whole : valueStyle}
            style={{ WebkitLineClamp: valueMaxLines }}
          >
            {copied && !onTap ? <LmSelectableText text={copied}>{value}</LmSelectableText> : value}
          </div>
        )}
      </div>
      {showArrow && <LmIcon icon={iconRightArrow} size={scaledFontSize(16)} />}
    </TapRow>
  );
}
