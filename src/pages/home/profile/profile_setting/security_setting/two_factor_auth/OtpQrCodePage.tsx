import { useTranslation } from "~/common/useTranslation";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { QrCode } from "~/widgets/QrCode";
import styles from "./OtpQrCodePage.module.css";

/** What an authenticator app has to scan, once. */
export function OtpQrCodePage({ uri }: { uri: string }) {
  const { t } = useTranslation(
    "pages.home.profile.profile_setting.security_setting.two_factor_auth",
  );
  const title = t("otp.qrcode.title", "动态口令 OTP 二维码");
  return (
    <PageNavBar title={title} safeArea>
      <div className={styles.page}>
        {/* An authenticator on this very phone can't scan it, but takes it from a tap. */}
        <a href={uri}>
          <QrCode text={uri} label={title} />
        </a>
        <p className={styles.warning}>
          {t("otp_qrcode.hint1", "该二维码只展示一次，请务必扫描后再退出页面")}
        </p>
        <p>
          {t(
            "otp_qrcode.hint2",
            "请使用动态口令 OTP 的任意 APP 扫描该二维码，如「Microsoft Authenticator」、「Google 身份验证器」等，您可以到应用商店搜索并下载",
          )}
        </p>
      </div>
    </PageNavBar>
  );
}
