import { type ReactNode, useEffect, useRef, useState } from "react";
import { listenToSize } from "~/common/element_sizes";
import { useTranslation } from "~/common/useTranslation";
import styles from "./CollapsibleMsgText.module.css";

interface CollapsibleMsgTextProps {
  /** There is more than what `children` give for a folded text. */
  readonly isCut: boolean;
  readonly children: (isFolded: boolean) => ReactNode;
}

/** Shows the beginning of a long text, and the rest when asked for it. */
export function CollapsibleMsgText({ isCut, children }: CollapsibleMsgTextProps) {
  const { t } = useTranslation("common.msg_render.text");
  const box = useRef<HTMLDivElement>(null);
  const content = useRef<HTMLDivElement>(null);
  const [isExpanded, setExpanded] = useState(false);
  const [isOverflowing, setOverflowing] = useState(false);

  // Texts grow: with the type size, with a picture that arrives, when someone edits them.
  useEffect(() => {
    if (!content.current || isExpanded) return;
    return listenToSize(content.current, ({ clientHeight }) => {
      setOverflowing(clientHeight > (box.current?.clientHeight ?? 0));
    });
  }, [isExpanded]);

  const hasMore = (isCut || isOverflowing) && !isExpanded;
  const folded = hasMore ? styles.overflowing : styles.folded;
  return (
    <div ref={box} className={isExpanded ? "" : folded}>
      <div ref={content}>{children(!isExpanded)}</div>
      {hasMore && (
        <div className={styles.fade}>
          <button
            type="button"
            className={styles.more}
            aria-expanded={false}
            onClick={() => setExpanded(true)}
          >
            {t("view_more", "查看更多")}
          </button>
        </div>
      )}
    </div>
  );
}
