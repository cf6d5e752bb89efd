import { Fragment, type ReactNode, useState, useSyncExternalStore } from "react";
import { currentToast, hideToast, listenToToast, type ToastKind } from "~/base/toast";
import { iconCheck, iconClose, iconExclamationCircle } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { LoadingIcon } from "~/common/LoadingIcon";
import styles from "./ToastHost.module.css";

const icons: Record<ToastKind, ReactNode> = {
  error: <LmIcon icon={iconClose} size={40} />,
  info: <LmIcon icon={iconExclamationCircle} size={40} />,
  success: <LmIcon icon={iconCheck} size={40} />,
  loading: <LoadingIcon size={40} />,
};

/** Draws the toast above everything that the app shows. */
export function ToastHost({ children }: { children: ReactNode }) {
  const toast = useSyncExternalStore(listenToToast, currentToast);
  const [drawn, setDrawn] = useState(toast); // stays while it fades out
  if (toast && toast !== drawn) setDrawn(toast);

  const tap = () => {
    if (!toast?.onTap) return;
    toast.onTap();
    hideToast();
  };
  return (
    // A tap anywhere hides a toast that waits for it, and reaches the page all the same.
    <div className={styles.host} onClickCapture={tap}>
      {children}
      {drawn && (
        <div className={styles.layer} role="alert">
          <div
            key={drawn.id}
            className={toast ? styles.toast : styles.fading}
            onAnimationEnd={() => !toast && setDrawn(undefined)}
          >
            {icons[drawn.kind]}
            <span ref={shrinkToLines} className={styles.message}>
              {wordByWord(drawn.message)}
            </span>
          </div>
        </div>
      )}
    </div>
  );
}

/** Chinese has no blanks, so the browser is told where one word ends and the next begins. */
function wordByWord(text: string): ReactNode[] {
  const pieces = [...new Intl.Segmenter(undefined, { granularity: "word" }).segment(text)];
  return pieces.map(({ segment, index, isWordLike }, place) => (
    <Fragment key={index}>
      {isWordLike && pieces[place - 1]?.isWordLike && <wbr />}
      {segment}
    </Fragment>
  ));
}

/** A text in several lines would be as wide as there is room, with its lines lost in the middle. */
function shrinkToLines(text: HTMLElement | null): void {
  if (!text) return;
  const lines = document.createRange();
  lines.selectNodeContents(text);
  text.style.width = `${Math.ceil(lines.getBoundingClientRect().width)}px`;
}
