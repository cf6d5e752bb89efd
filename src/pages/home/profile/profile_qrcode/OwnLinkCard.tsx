/*
 * Shows the member's picture, name and organisation above the invitation text, with a button that
 * copies the text. An empty invitation means that it isn't ready: a loading sign takes its place,
 * while the button stays active and leaves it to ownLinkCopy to turn the empty text down with an
 * error.
 */
import { LoadingIcon } from "~/common/LoadingIcon";
import { scaledFontSize } from "~/common/scale";
import { useTranslation } from "~/common/useTranslation";
import { OwnPicture } from "~/pages/home/profile/OwnPicture";
import { useOwnFacts } from "~/pages/home/profile/useOwnFacts";
import styles from "./OwnLinkCard.module.css";
import { ownLinkCopy } from "./own_link_share";

/** Who invites, and what the invitation says. */
export function OwnLinkCard({ invitation }: { invitation: string }) {
  const { t } = useTranslation("pages.home.profile.profile_qrcode");
  const { name, orgName } = useOwnFacts();
  return (
    <section className={styles.card}>
      <div className={styles.person}>
        <OwnPicture size={scaledFontSize(54)} />
        <div className={styles.names}>
          <p className={styles.name}>{name}</p>
          <p className={styles.org}>{orgName}</p>
        </div>
      </div>
      <p className={styles.invitation}>{invitation || <LoadingIcon />}</p>
      <button type="button" className={styles.copy} onClick={() => void ownLinkCopy(invitation)}>
        {t("copy_text", "复制文本")}
      </button>
    </section>
  );
}
