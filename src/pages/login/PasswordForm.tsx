/*
 * Collects an account and a password and hands them to `signIn`, which meets the server first and
 * then calls the given step with the loaded services. Before that, submitting looks for what is
 * missing in the order account, password, consent, and stops at the first with a toast. The
 * account starts from the one remembered in the shared login state, while the password lives in
 * this component.
 */
import { type KeyboardEvent, type SyntheticEvent, useRef, useState } from "react";
import { isInputMethodKey } from "~/base/input_method";
import { showErrorToast } from "~/base/toast";
import { useTranslation } from "~/common/useTranslation";
import { PasswordInput } from "~/widgets/field/PasswordInput";
import { TextField } from "~/widgets/field/TextField";
import { LoadingButton } from "~/widgets/LoadingButton";
import styles from "./LoginForm.module.css";
import { useLogin } from "./login_controller";
import { useSigningIn } from "./useSigningIn";

/** Signing in with an account and its password. */
export function PasswordForm() {
  const { t } = useTranslation("pages.login.widgets");
  const { login, lastPasswordLoginAccount } = useLogin();
  const { loading, missingConsent, signIn } = useSigningIn();
  const [typedAccount, setTypedAccount] = useState<string>();
  const [password, setPassword] = useState("");
  const accountField = useRef<HTMLInputElement>(null);
  const passwordField = useRef<HTMLInputElement>(null);
  // `undefined` means that nothing was typed yet, so a remembered account shows even when it is
  // loaded after the first render. A field that was emptied gives "", which `??` keeps, so the
  // remembered account doesn't jump back in.
  const account = typedAccount ?? lastPasswordLoginAccount;

  /** Leads to the first thing that is missing, and says what it is. */
  const missing = () => {
    // Trimmed here because it is sent trimmed; the password is checked and sent as typed, spaces
    // included.
    if (!account.trim()) {
      accountField.current?.focus();
      return t("handle.required", "用户名/邮箱/手机号不能为空");
    }
    if (!password) {
      passwordField.current?.focus();
      return t("password.required", "密码不能为空");
    }
    return missingConsent();
  };

  /** The enter key leads to the password first. */
  const goOn = (event: KeyboardEvent) => {
    // With a password present the key is left alone and the browser submits the form. An Enter
    // that belongs to an input method mustn't move the focus.
    if (event.key !== "Enter" || isInputMethodKey(event.nativeEvent) || password) return;
    // Otherwise the same key would also submit the form, and the user would be told off for the
    // empty password.
    event.preventDefault();
    passwordField.current?.focus();
  };

  const submit = async (event: SyntheticEvent) => {
    event.preventDefault();
    const reason = missing();
    if (reason) return showErrorToast(reason, { durationMs: 1000 });
    const isRefused = await signIn(({ passwordLogin }) => passwordLogin(account.trim(), password));
    // True stands for a refusal by the server; after other failures the focus stays where it is.
    // By now `signIn` has ended the loading state, so the form is no longer inert and the field
    // can take the focus.
    if (!isRefused) return;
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
      <button
        type="button"
        className={styles.otherWay}
        onClick={() => login.change({ loginTab: "PhoneCode" })}
      >
        {t("login_by_phone_code", "用短信验证码登录")}
      </button>
      <LoadingButton label={t("common.login", "登录")} busy={loading} />
    </form>
  );
}
