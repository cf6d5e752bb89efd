import { type ReactNode, useRef, useState } from "react";
import { copyText } from "~/common/copy_text";
import { useLongPress } from "~/common/useLongPress";
import { useTranslation } from "~/common/useTranslation";
import styles from "./LmSelectableText.module.css";
import { popupMenuShow } from "./popup_menu/PopupMenu";

interface LmSelectableTextProps {
  readonly text: string;
  /** Shows the text; without it the text stands as it is. */
  readonly children?: ReactNode;
}

/** A text that a long press copies. */
export function LmSelectableText({ text, children = text }: LmSelectableTextProps) {
  const { t } = useTranslation("widgets.lm_selectable_text");
  const element = useRef<HTMLSpanElement>(null);
  const [highlighted, setHighlighted] = useState(false);

  const offerCopy = async () => {
    if (!element.current) return;
    setHighlighted(true);
    const copy = { value: "COPY", label: t("common.copy", "复制") };
    const choice = await popupMenuShow(element.current, [copy]);
    setHighlighted(false);
    if (choice) await copyText(text);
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
