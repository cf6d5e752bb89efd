import { createElement, type MouseEvent, type ReactNode } from "react";
import styles from "./GalleryPage.module.css";

export const row = (...views: ReactNode[]) =>
  createElement("div", { className: styles.row }, ...views);

export const button = (label: string, onTap: (event: MouseEvent) => unknown) => (
  <button type="button" className={styles.button} onClick={onTap}>
    {label}
  </button>
);
