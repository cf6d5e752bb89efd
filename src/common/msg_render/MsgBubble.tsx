import { type ReactNode, useContext } from "react";
import styles from "./MsgBubble.module.css";
import { ReactionsContext } from "./reactions";

interface MsgBubbleProps {
  readonly isMine: boolean;
  readonly children: ReactNode;
}

/** The plain outline, in the colour of who wrote the message. */
export function MsgBubble({ isMine, children }: MsgBubbleProps) {
  return (
    <div className={styles.bubble} data-mine={isMine || undefined}>
      {children}
      {useContext(ReactionsContext)}
    </div>
  );
}
