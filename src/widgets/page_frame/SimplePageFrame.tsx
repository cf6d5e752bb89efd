import type { ReactNode } from "react";
import { PageNavBar } from "./PageNavBar";

interface SimplePageFrameProps {
  readonly title: string;
  readonly children: ReactNode;
  /** What the arrow does instead of closing the page. */
  readonly onBack?: () => void;
}

/** The plainer frame of the sign-in pages: nothing but a title and the way back. */
export function SimplePageFrame({ title, children, onBack }: SimplePageFrameProps) {
  return (
    <PageNavBar
      title={title}
      background="var(--lm-color-bg-1)"
      showBottomBorder={false}
      onBack={onBack}
    >
      {children}
    </PageNavBar>
  );
}
