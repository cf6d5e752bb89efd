import { useTranslation } from "~/common/useTranslation";
import { LegalText, legalLink } from "~/widgets/lm_dialog/LegalText";
import styles from "./ConsentLine.module.css";
import { useLogin } from "./login_controller";

/** Nobody signs in without having ticked this. */
export function ConsentLine() {
  const { t } = useTranslation("pages.login.widgets");
  const { login, agreed } = useLogin();
  const text = t("privacy_agreement.start", "我已阅读并同意{{terms}}和{{privacy}}", {
    variables: legalLink,
  });
  return (
    <label className={styles.line}>
      <input
        type="checkbox"
        className={styles.mark}
        checked={agreed}
        onChange={() => login.change({ agreed: !agreed })}
      />
      <LegalText text={text} />
    </label>
  );
}
