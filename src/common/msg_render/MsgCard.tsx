import { type ReactNode, useContext, useId } from "react";
import styles from "./MsgCard.module.css";
import { ReactionsContext } from "./reactions";
import type { RenderOptions } from "./render_options";

interface MsgCardProps {
  readonly options: RenderOptions;
  /** Stands above the rest, on a ground of its own from edge to edge. */
  readonly head?: ReactNode;
  readonly children: ReactNode;
  /** A line below the rest, which says what this is. */
  readonly caption?: string;
  /** A tap anywhere on the card, but for buttons and links inside it. */
  readonly onTap?: () => void;
  /** Ids of what names a card that has buttons of its own. Without them all of it is its name. */
  readonly nameIds?: string;
}

/** The outline of all that isn't said in words of one's own: it looks the same whoever sent it. */
export function MsgCard(props: MsgCardProps) {
  const { options, head, children, caption, onTap, nameIds } = props;
  const id = useId();
  return (
    <div
      id={id}
      className={`${head ? styles.wide : styles.card} ${onTap ? styles.tappable : ""}`}
      data-bordered={options.showBorder || undefined}
    >
      {onTap && (
        <button
          type="button"
          className={styles.tap}
          aria-labelledby={nameIds ?? id}
          onClick={onTap}
        />
      )}
      {head}
      <div className={styles.content}>
        {children}
        {useContext(ReactionsContext)}
      </div>
      {caption && <p className={styles.caption}>{caption}</p>}
    </div>
  );
}
