import { useFileUrl } from "~/common/useFileUrl";
import type * as dto from "~/dto";
import styles from "./PersonBackdrop.module.css";

/** Fills what it stands in with someone's blurred picture, as far as there is one. */
export function PersonBackdrop({ avatar }: { avatar: dto.FileImage | undefined }) {
  const { url } = useFileUrl(avatar?.image);
  return (
    <div className={styles.backdrop} aria-hidden>
      {url && <img className={styles.picture} src={url} alt="" />}
    </div>
  );
}
