import { useEffect, useRef } from "react";
import { IconButton } from "~/common/IconButton";
import { iconClose, iconDownArrow } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import { useTranslation } from "~/common/useTranslation";
import styles from "./SearchFilterChip.module.css";

interface SearchFilterChipProps {
  readonly icon: string;
  /** By what it narrows a search. */
  readonly label: string;
  /** Says what is chosen. Without it everything is found. */
  readonly chosen?: string;
  readonly onTap: () => void;
  readonly onClear: () => void;
}

/** One way to narrow a search. */
export function SearchFilterChip(props: SearchFilterChipProps) {
  const { icon, label, chosen, onTap, onClear } = props;
  const { t } = useTranslation("widgets.search_bar");
  const place = useRef<HTMLSpanElement>(null);

  // What is chosen, and the way to take it back, mustn't hide past the end of the row.
  useEffect(() => {
    const { current: chip } = place;
    if (chosen === undefined || !chip) return;
    // Under the page on which one has chosen nothing scrolls. This hears of the chip once it is drawn.
    const observer = new ResizeObserver(() => {
      observer.disconnect();
      chip.scrollIntoView({ behavior: "smooth", block: "nearest", inline: "nearest" });
    });
    observer.observe(chip);
    return () => observer.disconnect();
  }, [chosen]);

  return (
    <span ref={place} className={styles.place}>
      <span className={styles.chip} data-chosen={chosen !== undefined || undefined}>
        <button type="button" className={styles.choose} onClick={onTap}>
          <LmIcon icon={icon} size={scaledFontSize(16)} />
          {chosen ?? label}
          {chosen === undefined && <LmIcon icon={iconDownArrow} size={scaledFontSize(12)} />}
        </button>
        {chosen !== undefined && (
          <IconButton
            className={styles.clear}
            icon={iconClose}
            size={scaledFontSize(12)}
            label={`${t("clear", "清除")} ${chosen}`}
            onTap={onClear}
          />
        )}
      </span>
    </span>
  );
}
