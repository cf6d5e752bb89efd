/*
 * Shows the consent box beside the legal text. The tick lives in the login controller, and this
 * component only reads and flips it.
 */
import { useEffect, useRef } from "react";
import { useTranslation } from "~/common/useTranslation";
import { CheckLine } from "~/widgets/field/CheckLine";
import { LegalText, legalLink } from "~/widgets/lm_dialog/LegalText";
import styles from "./ConsentLine.module.css";
import { useLogin } from "./login_controller";

/** Nobody signs in without having ticked this. */
export function ConsentLine() {
  const { t } = useTranslation("pages.login.widgets");
  const { login, agreed, consentAsked } = useLogin();
  const mark = useRef<HTMLInputElement>(null);
  // Each new value of `consentAsked` puts the focus on the box again, so asking twice works twice;
  // at zero the focus stays where it is.
  useEffect(() => {
    if (consentAsked > 0) mark.current?.focus();
  }, [consentAsked]);

  const text = t("privacy_agreement.start", "我已阅读并同意{{terms}}和{{privacy}}", {
    variables: legalLink,
  });
  return (
    <div className={styles.consent}>
      <CheckLine
        ref={mark}
        checked={agreed}
        aria-invalid={consentAsked > 0 && !agreed}
        onChange={() => login.change({ agreed: !agreed })}
      >
        <LegalText text={text} />
      </CheckLine>
    </div>
  );
}
