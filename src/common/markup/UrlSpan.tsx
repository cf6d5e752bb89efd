/*
 * Shows a link's text unchanged, and in a summary as bare text without an anchor.
 */
import type { MouseEvent } from "react";
import { openUrl } from "~/actions/open_url";
import { linkAddress } from "~/base/link_address";
import styles from "./spans.module.css";

interface UrlSpanProps {
  readonly url?: string;
  readonly inline?: boolean;
}

/** A link as it was written. */
export function UrlSpan({ url = "", inline }: UrlSpanProps) {
  if (inline) return url;
  const open = (event: MouseEvent) => {
    // Otherwise the browser would follow the href itself, besides what openUrl does.
    event.preventDefault();
    openUrl(url);
  };
  return (
    <a className={styles.link} href={linkAddress(url)} onClick={open}>
      {url}
    </a>
  );
}
