import styles from "./spans.module.css";

interface UrlSpanProps {
  readonly url?: string;
  readonly inline?: boolean;
}

/** A link as it was written. */
export function UrlSpan({ url = "", inline }: UrlSpanProps) {
  if (inline) return url;
  const address = /^(https?|ftp):\/\//i.test(url) ? url : `http://${url}`;
  return (
    <a className={styles.link} href={address} target="_blank" rel="noreferrer">
      {url}
    </a>
  );
}
