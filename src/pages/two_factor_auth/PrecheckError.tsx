/*
 * Tells of the failed load twice, in a toast and on the page, with the same text, and leaves the
 * new attempt to the caller through onRetry.
 */
import { useEffect } from "react";
import { showErrorToast } from "~/base/toast";
import { iconClose } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { useTranslation } from "~/common/useTranslation";
import { LoadingButton } from "~/widgets/LoadingButton";
import styles from "./TwoFactorAuthPage.module.css";

/** The ways to prove who one is didn't come. */
export function PrecheckError({ onRetry }: { onRetry: () => void }) {
  const { t } = useTranslation("pages.two_factor_auth");
  const reason = t("precheck.error.content", "获取两步验证信息错误，请稍后重试");
  // As an effect keyed by the text, the toast doesn't come again when the parent merely renders
  // anew.
  useEffect(() => showErrorToast(reason), [reason]);
  return (
    <>
      <div className={styles.error}>
        <span className={styles.cross}>
          <LmIcon icon={iconClose} size={32} />
        </span>
        <h2 className={styles.errorTitle}>{t("precheck.error.title", "加载失败")}</h2>
        <p>{reason}</p>
      </div>
      <LoadingButton label={t("common.retry", "重试")} onTap={onRetry} />
    </>
  );
}
