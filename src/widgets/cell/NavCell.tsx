import styles from "./NavCell.module.css";

interface NavCellProps {
  readonly title: string;
  readonly tone?: "plain" | "danger";
  readonly onTap: () => void;
}

/** A row that is a button: "退出登录". */
export function NavCell({ title, tone = "plain", onTap }: NavCellProps) {
  return (
    <button type="button" className={`${styles.cell} ${styles[tone]}`} onClick={onTap}>
      {title}
    </button>
  );
}
