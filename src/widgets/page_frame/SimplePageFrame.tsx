import type { ReactNode } from "react";
import { PageNavBar } from "./PageNavBar";
import styles from "./SimplePageFrame.module.css";

interface SimplePageFrameProps {
  readonly title: string;
  readonly children: ReactNode;
  /** What the arrow and the device's back key do instead of closing the page. */
  readonly onBack?: () => void;
}

/** The plainer frame of forms, as signing in has them: a title, the way back, and fields in a column. */
export function SimplePageFrame({ title, children, onBack }: SimplePageFrameProps) {
  return (
    <PageNavBar
      title={title}
      background="var(--lm-color-bg-1)"
      showBottomBorder={false}
      onBack={onBack}
    >
      <div className={styles.column}>{children}</div>
    </PageNavBar>
  );
}
