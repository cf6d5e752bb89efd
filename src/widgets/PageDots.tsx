import { useEffect, useRef } from "react";
import styles from "./PageDots.module.css";

interface PageDotsProps {
  readonly pageCount: number;
  /** From 0 on. */
  readonly currentPage: number;
}

/** Which of several pages side by side is in view. */
export function PageDots({ pageCount, currentPage }: PageDotsProps) {
  const strip = useRef<HTMLDivElement>(null);
  useEffect(() => {
    // Only the strip itself moves, and none of the pages around it.
    const { current } = strip;
    const dot = current?.children[currentPage] as HTMLElement | undefined;
    const left = dot && dot.offsetLeft + (dot.offsetWidth - (current?.clientWidth ?? 0)) / 2;
    current?.scrollTo({ left, behavior: "smooth" });
  }, [currentPage]);
  return (
    <div ref={strip} className={styles.strip} aria-hidden="true">
      {Array.from({ length: pageCount }, (_, page) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a dot is nothing but its place
        <span key={page} className={styles.dot} data-current={page === currentPage || undefined} />
      ))}
    </div>
  );
}
