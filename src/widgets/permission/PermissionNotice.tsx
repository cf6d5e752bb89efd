import { nav } from "~/base/nav";
import { iconInfoCircle } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { useEntry } from "~/widgets/navigator/entry";
import styles from "./PermissionNotice.module.css";

interface PermissionNoticeProps {
  readonly title: string;
  readonly message: string;
}

/** Says at the top of the screen why the device asks. A touch sends it away. */
export function PermissionNotice({ title, message }: PermissionNoticeProps) {
  const { id } = useEntry();
  return (
    <div className={styles.screen} onPointerDown={() => nav.close(id)}>
      <div className={styles.notice} role="status">
        <LmIcon icon={iconInfoCircle} size={30} className={styles.icon} />
        <div>
          <p className={styles.title}>{title}</p>
          <p className={styles.message}>{message}</p>
        </div>
      </div>
    </div>
  );
}
