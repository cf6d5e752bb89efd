/*
 * Draws a title row with an arrow above content that can be folded away. The state belongs to the
 * caller: a tap only calls `onTap`, and nothing moves until `isOpen` comes back changed. Closed
 * content stays mounted and keeps its state, while `inert` holds focus and taps off it.
 */
import type { ReactNode } from "react";
import { iconRightArrow } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import styles from "./FoldingPanel.module.css";
import { TapRow } from "./TapRow";

interface FoldingPanelProps {
  readonly icon: ReactNode;
  readonly title: string;
  readonly isOpen: boolean;
  /** The row with the title was tapped. */
  readonly onTap: () => void;
  readonly children: ReactNode;
}

/** A row that shows and hides what belongs to it. */
export function FoldingPanel({ icon, title, isOpen, onTap, children }: FoldingPanelProps) {
  return (
    <section className={styles.panel} data-open={isOpen || undefined}>
      <TapRow kind="setting" onTap={onTap} isOpen={isOpen}>
        {icon}
        <span className={styles.title}>{title}</span>
        <LmIcon icon={iconRightArrow} size={scaledFontSize(16)} className={styles.arrow} />
      </TapRow>
      <div className={styles.room} inert={!isOpen}>
        <div className={styles.content}>{children}</div>
      </div>
    </section>
  );
}
