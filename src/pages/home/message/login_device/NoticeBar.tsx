import { LmIcon } from "~/common/LmIcon";
import styles from "./NoticeBar.module.css";

interface NoticeBarProps {
  readonly icon: string;
  readonly text: string;
  readonly onTap: () => void;
}

/** A slim line above a list that leads somewhere. */
export function NoticeBar({ icon, text, onTap }: NoticeBarProps) {
  return (
    <button type="button" className={styles.bar} onClick={onTap}>
      <LmIcon icon={icon} size={20} />
      {text}
    </button>
  );
}
