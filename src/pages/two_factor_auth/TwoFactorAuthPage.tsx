/*
 * Gets the precheck, either from the opener or by loading it, and then shows the forms, the error
 * with its retry, or a loading icon. The proof goes straight through to onVerify.
 */
import { TwoFactorPrecheckAction } from "~/actions/session/verification";
import type { TwoFactorPageProps } from "~/api";
import { LoadingIcon } from "~/common/LoadingIcon";
import { useLoaded } from "~/common/useLoaded";
import { useTranslation } from "~/common/useTranslation";
import { SimplePageFrame } from "~/widgets/page_frame/SimplePageFrame";
import { PrecheckError } from "./PrecheckError";
import styles from "./TwoFactorAuthPage.module.css";
import { TwoFactorForms } from "./TwoFactorForms";

/** Asks for a second factor. Whoever opened the page decides whether it is good. */
export function TwoFactorAuthPage({ precheck: given, onVerify }: TwoFactorPageProps) {
  const { t } = useTranslation("pages.two_factor_auth");
  const load = given ? undefined : () => new TwoFactorPrecheckAction();
  // A precheck that was given leaves nothing to load, and it stands in as the default while the
  // loaded value is undefined.
  const { value: precheck = given, failure } = useLoaded({ load }, []);
  return (
    <SimplePageFrame title={t("common.error.two_factor_auth.title", "身份验证")}>
      {precheck && <TwoFactorForms precheck={precheck} onVerify={onVerify} />}
      {failure && <PrecheckError onRetry={failure.retry} />}
      {!precheck && !failure && (
        <div className={styles.loading}>
          <LoadingIcon />
        </div>
      )}
    </SimplePageFrame>
  );
}
