import type { ReactNode } from "react";
import { PageNavBar } from "./PageNavBar";

interface SimplePageFrameProps {
  readonly title: string;
  readonly children: ReactNode;
}

/** The plainer frame of the sign-in pages: nothing but a title and the way back. */
export function SimplePageFrame({ title, children }: SimplePageFrameProps) {
  return (
    <PageNavBar title={title} background="var(--lm-color-bg-1)" showBottomBorder={false}>
      {children}
    </PageNavBar>
  );
}
