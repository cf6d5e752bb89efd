/*
 * Draws the entry to signing in: logo, welcome, one of two forms, the consent line and a footer of
 * links. Which form stands there follows `loginTab` in the shared login state, so a form's own
 * switch button swaps it for the other by changing that state. The footer leads to the password
 * reset, the server setting and a web page for reports.
 */
import { nav } from "~/base/nav";
import { contactUrl } from "~/base/website";
import { useTranslation } from "~/common/useTranslation";
import { openWebView } from "~/widgets/lm_webview/open_web_view";
import logo from "../../../assets/brand/logo.svg";
import { ConsentLine } from "./ConsentLine";
import styles from "./LoginPage.module.css";
import { useLogin } from "./login_controller";
import { PasswordForm } from "./PasswordForm";
import { PhoneCodeForm } from "./PhoneCodeForm";

/** Belongs to the first screen: what knows the protocol loads while the user fills the form. */
export function LoginPage() {
  const { t } = useTranslation("pages.login.widgets");
  // The forms keep typed text in their own state, so a change of tab unmounts one and drops what
  // was typed there.
  const { loginTab } = useLogin();
  // Serves twice: as the button's label and as the text handed to the web view it opens.
  const report = t("report", "投诉举报");
  return (
    <main className={styles.page}>
      <img className={styles.logo} src={logo} alt="" />
      <h1 className={styles.welcome}>{t("welcome_to", "欢迎使用{{appName}}")}</h1>
      {loginTab === "UserPass" ? <PasswordForm /> : <PhoneCodeForm />}
      <ConsentLine />
      <footer className={styles.links}>
        <div className={styles.pair}>
          <button type="button" onClick={() => nav.push("/login/passwordReset")}>
            {t("forget_password", "忘记密码")}
          </button>
          <button type="button" onClick={() => nav.push("/login/setting")}>
            {t("connection_setting", "网络设置")}
          </button>
        </div>
        <button type="button" onClick={() => openWebView(contactUrl("report"), report)}>
          {report}
        </button>
      </footer>
    </main>
  );
}
