import type { MouseEvent, ReactNode } from "react";
import styles from "./MsgRow.module.css";

interface MsgRowProps {
  readonly avatar: ReactNode;
  /** It stands on the right, as mine do for those who like it so. */
  readonly isMirrored: boolean;
  readonly sender?: ReactNode;
  /** The message, and beside it what became of it. */
  readonly children: ReactNode;
  readonly below?: ReactNode;
  readonly onClick?: (event: MouseEvent) => void;
}

/** Someone's message beside their avatar. */
export function MsgRow(props: MsgRowProps) {
  const { avatar, isMirrored, sender, children, below, onClick } = props;
  return (
    // biome-ignore lint/a11y: a tap anywhere only shows what is also said elsewhere
    <div className={styles.row} data-mirrored={isMirrored || undefined} onClick={onClick}>
      {avatar}
      <div className={styles.column}>
        {sender}
        <div className={styles.content}>{children}</div>
        {below}
      </div>
    </div>
  );
}
