import { type KeyboardEvent, type SyntheticEvent, useRef, useState } from "react";
import { flushSync } from "react-dom";
import { delayMs } from "~/base/delay";
import { logError } from "~/base/log";
import { refusalOf } from "~/base/refusal";
import { showErrorToast } from "~/base/toast";
import { useTranslation } from "~/common/useTranslation";
import { sessionServices } from "~/pages/splash/session_services";
import { PasswordInput } from "~/widgets/field/PasswordInput";
import { TextField } from "~/widgets/field/TextField";
import { LoadingButton } from "~/widgets/LoadingButton";
import { showAntiFraudNotice } from "./anti_fraud_notice";
import { useLogin } from "./login_controller";
import styles from "./PasswordForm.module.css";

export function PasswordForm() {
  const { t } = useTranslation("pages.login.widgets");
  const { login, backendUrl, agreed, lastPasswordLoginAccount } = useLogin();
  const [typedAccount, setTypedAccount] = useState<string>();
  const [password, setPassword] = useState("");
  const [loading, setLoading] = useState(false);
  const accountField = useRef<HTMLInputElement>(null);
  const passwordField = useRef<HTMLInputElement>(null);
  const account = typedAccount ?? lastPasswordLoginAccount;

  /** Leads to the first thing that is missing, and says what it is. */
  const missing = () => {
    if (!account.trim()) {
      accountField.current?.focus();
      return t("handle.required", "用户名/邮箱/手机号不能为空");
    }
    if (!password) {
      passwordField.current?.focus();
      return t("password.required", "密码不能为空");
    }
    if (!agreed) {
      login.askForConsent();
      return t("privacy_agreement.required", "请阅读并同意《服务协议》和《隐私政策》");
    }
    return undefined;
  };

  const signIn = async () => {
    const appInfo = await login.initLoginApi(backendUrl);
    if (!appInfo || !(await showAntiFraudNotice(appInfo))) return;
    const { passwordLogin } = await sessionServices();
    await passwordLogin({ appInfo, account: account.trim(), password });
  };

  /** The enter key leads to the password first. */
  const goOn = (event: KeyboardEvent) => {
    if (event.key !== "Enter" || password) return;
    event.preventDefault();
    passwordField.current?.focus();
  };

  const submit = async (event: SyntheticEvent) => {
    event.preventDefault();
    const reason = missing();
    if (reason) return showErrorToast(reason, { durationMs: 1000 });
    (document.activeElement as HTMLElement | null)?.blur(); // takes the keyboard away
    setLoading(true);
    let refusal: string | undefined;
    try {
      await signIn();
    } catch (error) {
      refusal = refusalOf(error);
      if (!refusal) logError("nobody could be signed in", error);
      await delayMs(500);
      showErrorToast(refusal ?? t("login_failed", "登录失败"));
    }
    flushSync(() => setLoading(false)); // until then no field takes the focus
    if (!refusal) return;
    passwordField.current?.focus();
    passwordField.current?.select();
  };

  return (
    <form className={styles.form} onSubmit={submit} inert={loading}>
      <TextField
        ref={accountField}
        name="username"
        autoComplete="username"
        autoCapitalize="none"
        spellCheck={false}
        autoFocus
        enterKeyHint="next"
        onKeyDown={goOn}
        placeholder={t("handle.placeholder", "用户名/邮箱/手机号")}
        value={account}
        onChanged={setTypedAccount}
      />
      <PasswordInput
        ref={passwordField}
        name="password"
        autoComplete="current-password"
        placeholder={t("password.placeholder", "密码")}
        value={password}
        onChanged={setPassword}
      />
      <LoadingButton label={t("common.login", "登录")} busy={loading} />
    </form>
  );
}
