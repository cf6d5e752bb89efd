import { type ReactNode, useRef, useState } from "react";
import { translate } from "~/base/text";
import { copyText } from "~/common/copy_text";
import { type Point, useLongPress } from "~/common/useLongPress";
import styles from "./LmSelectableText.module.css";
import { popupMenuShow } from "./popup_menu/PopupMenu";

/** Opens a menu beside something touched, with which one copies its text. */
export async function copyOffer(anchor: Element | Point, text: string): Promise<void> {
  const copy = { value: "COPY", label: translate("common.copy", "复制") };
  if (await popupMenuShow(anchor, [copy])) await copyText(text);
}

interface LmSelectableTextProps {
  readonly text: string;
  /** Shows the text; without it the text stands as it is. */
  readonly children?: ReactNode;
}

/** A text that a long press copies. */
export function LmSelectableText({ text, children = text }: LmSelectableTextProps) {
  const element = useRef<HTMLSpanElement>(null);
  const [highlighted, setHighlighted] = useState(false);

  const offerCopy = async () => {
    if (!element.current) return;
    setHighlighted(true);
    await copyOffer(element.current, text);
    setHighlighted(false);
  };
  return (
    <span
      ref={element}
      className={highlighted ? styles.highlighted : styles.text}
      {...useLongPress(offerCopy)}
    >
      {children}
    </span>
  );
}
