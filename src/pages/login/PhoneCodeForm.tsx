/*
 * Signs in with a phone number and a code, in two separate actions. Sending checks the number,
 * meets the server and requests a code; submitting checks number, code and consent, then passes
 * number, the id of the sent code and the code itself to `signIn`. `useVerificationCode` holds
 * what is known about the last sent code: its id, its length and the time that remains, which the
 * send button shows.
 */
import { type SyntheticEvent, useRef, useState } from "react";
import { formatPhoneNumber, isPhoneNumber } from "~/base/phone_number";
import { showErrorToast } from "~/base/toast";
import { LoadingIcon } from "~/common/LoadingIcon";
import { scaledFontSize } from "~/common/scale";
import { useTranslation } from "~/common/useTranslation";
import { sessionServices } from "~/pages/splash/session_services";
import { TextField } from "~/widgets/field/TextField";
import { LoadingButton } from "~/widgets/LoadingButton";
import { useVerificationCode } from "~/widgets/verification/useVerificationCode";
import styles from "./LoginForm.module.css";
import { useLogin } from "./login_controller";
import { useSigningIn } from "./useSigningIn";

/** Signing in with a code that is sent to one's phone. */
export function PhoneCodeForm() {
  const { t } = useTranslation("pages.login.widgets");
  const { login, backendUrl, lastPhoneCodeLoginAccount } = useLogin();
  const { loading, missingConsent, signIn } = useSigningIn();
  const [typedPhone, setTypedPhone] = useState<string>();
  const [code, setCode] = useState("");
  const phoneField = useRef<HTMLInputElement>(null);
  const codeField = useRef<HTMLInputElement>(null);
  // As long as nothing was typed, the remembered number stands here, even when it is loaded late.
  // An emptied field is "" and stays empty.
  const phone = typedPhone ?? lastPhoneCodeLoginAccount;

  const sent = useVerificationCode({
    address: formatPhoneNumber(phone),
    // The server has to be met before it can be asked for a code. When that fails, `initLoginApi`
    // has already told the user why, so this ends with `undefined` and no further toast.
    request: async (lastId) => {
      if (!(await login.initLoginApi(backendUrl))) return undefined;
      const { loginCodeSend } = await sessionServices();
      return loginCodeSend(phone, lastId);
    },
  });
  // Rounded down: 59,400 ms show as 59, and during the last second, say at 900 ms, the value is 0
  // and the label reads as ready to send again.
  const seconds = Math.floor(sent.remainingMs / 1000);
  const sendLabel =
    seconds > 0
      ? t("retry_fetch_code", "{{time}}秒", { variables: { time: seconds } })
      : t("common.send", "发送");

  // Like `missingCode`, gives `undefined` when all is well; otherwise it moves the focus and
  // returns the text to show. The chain in `submit` relies on that.
  const missingPhone = () => {
    if (isPhoneNumber(phone)) return undefined;
    phoneField.current?.focus();
    return t("phone_is_not_valid", "请输入正确的手机号");
  };
  const missingCode = () => {
    // Without a sent code there is no id, and no input passes. With a length of 6, "12345" fails
    // for its length and "12a456" for its letter.
    if (sent.id && code.length === sent.length && /^\d+$/.test(code)) return undefined;
    codeField.current?.focus();
    return t("code_is_not_valid", "请输入正确的验证码");
  };

  // Needs a valid number but not the consent, which is asked for on submitting.
  const send = () => {
    const reason = missingPhone();
    if (reason) showErrorToast(reason);
    else void sent.send();
  };
  const submit = async (event: SyntheticEvent) => {
    event.preventDefault();
    // `??` stops at the first reason, so one field takes the focus, and the consent is asked for
    // only once number and code are in order.
    const reason = missingPhone() ?? missingCode() ?? missingConsent();
    if (reason) return showErrorToast(reason, { durationMs: 1000 });
    await signIn(({ phoneCodeLogin }) => phoneCodeLogin(phone, sent.id, code));
  };

  return (
    <form className={styles.form} onSubmit={submit} inert={loading}>
      <TextField
        ref={phoneField}
        name="phone"
        type="tel"
        autoComplete="tel"
        autoFocus
        placeholder={t("phone.placeholder", "手机号")}
        value={phone}
        onChanged={setTypedPhone}
      />
      <TextField
        ref={codeField}
        name="code"
        inputMode="numeric"
        autoComplete="one-time-code"
        placeholder={t("code.placeholder", "验证码")}
        value={code}
        onChanged={setCode}
        end={
          <button type="button" className={styles.send} aria-label={sendLabel} onClick={send}>
            {sent.isSending ? <LoadingIcon size={scaledFontSize(16)} /> : sendLabel}
          </button>
        }
      />
      <button
        type="button"
        className={styles.otherWay}
        onClick={() => login.change({ loginTab: "UserPass" })}
      >
        {t("login_by_user_pass", "用账号密码登录")}
      </button>
      <LoadingButton label={t("common.login", "登录")} busy={loading} />
    </form>
  );
}
