import { type ReactNode, useState } from "react";
import styles from "./TabPanel.module.css";

interface TabPanelProps {
  readonly isCurrent: boolean;
  readonly children: ReactNode;
}

/**
 * One of several views that take turns in the same place. It is drawn once its turn comes, and from then
 * on it stays alive, so that it is found as it was left.
 */
export function TabPanel({ isCurrent, children }: TabPanelProps) {
  const [wasCurrent, setWasCurrent] = useState(isCurrent);
  if (isCurrent && !wasCurrent) setWasCurrent(true);
  return (
    <div className={styles.panel} inert={!isCurrent}>
      {wasCurrent && children}
    </div>
  );
}
