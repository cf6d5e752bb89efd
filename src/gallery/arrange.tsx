import { createElement, type MouseEvent, type ReactNode } from "react";
import { showInfoToast } from "~/base/toast";
import styles from "./GalleryPage.module.css";

export const row = (...views: ReactNode[]) =>
  createElement("div", { className: styles.row }, ...views);

/** For what takes all the room of a page. */
export const room = (view: ReactNode) => <div className={styles.room}>{view}</div>;

export const button = (label: string, onTap: (event: MouseEvent) => unknown) => (
  <button type="button" className={styles.button} onClick={onTap}>
    {label}
  </button>
);

/** For what gives an answer. */
export const tell = (answer: unknown) => showInfoToast(String(answer));
