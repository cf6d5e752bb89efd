/*
 * Asks for the account and finds out which ways of verification the server offers for it.
 * Submitting trims the name, checks it and the consent, meets the server, and then requests the
 * methods. Only an offer with at least one method reaches the parent through `onFound`; the other
 * outcomes leave the user on this step with a message. The account itself belongs to the parent,
 * so this component only reports changes to it.
 */
import { type SyntheticEvent, useRef } from "react";
import { PasswordForgetAction } from "~/actions/session/password_forget";
import { showErrorToast } from "~/base/toast";
import { performAndTell } from "~/common/perform_and_tell";
import { useOneAtATime } from "~/common/useOneAtATime";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { useLogin } from "~/pages/login/login_controller";
import { TextField } from "~/widgets/field/TextField";
import { LoadingButton } from "~/widgets/LoadingButton";

interface AccountStepProps {
  readonly account: string;
  readonly onChanged: (account: string) => void;
  /** Codes can be sent to one address at least. */
  readonly onFound: (offer: dto.UserLoginPasswordForgetResp) => void;
}

/** Whose password was forgotten. */
export function AccountStep({ account, onChanged, onFound }: AccountStepProps) {
  const { t } = useTranslation("pages.login.password_reset");
  const { login, backendUrl, agreed } = useLogin();
  const { isBusy, run } = useOneAtATime();
  const field = useRef<HTMLInputElement>(null);

  // Takes the name as an argument because `account` still holds the untrimmed text of this render.
  const missing = (name: string) => {
    if (!name) {
      field.current?.focus();
      return t("handle.required", "用户名/邮箱/手机号不能为空");
    }
    // The login page has the place for it.
    if (!agreed) return t("privacy_agreement.required", "请阅读并同意《服务协议》和《隐私政策》");
    return undefined;
  };
  const find = async (name: string) => {
    // No toast here: `initLoginApi` has already given the reason.
    if (!(await login.initLoginApi(backendUrl))) return;
    const { ok, value } = await performAndTell(new PasswordForgetAction({ account: name }));
    if (!ok) return;
    // An empty list means that the account exists for the server but has no address to send a code
    // to.
    if (value.methodList.length > 0) return onFound(value);
    showErrorToast(
      t("init.empty_method", "该账号未绑定任何验证方式，无法自行找回密码，请联系管理员找回密码"),
    );
  };
  const submit = async (event: SyntheticEvent) => {
    event.preventDefault();
    const name = account.trim();
    // Writes the trimmed name back, so that later steps use the very text the server was asked
    // about: " anna " becomes "anna" in the field as well.
    onChanged(name);
    const reason = missing(name);
    if (reason) return showErrorToast(reason, { durationMs: 1000 });
    // While this runs, `isBusy` makes the form inert.
    await run(() => find(name));
  };

  return (
    <form onSubmit={submit} inert={isBusy}>
      <TextField
        ref={field}
        name="username"
        autoComplete="username"
        autoCapitalize="none"
        spellCheck={false}
        autoFocus
        placeholder={t("init.handle", "请输入用户名/邮箱/手机号")}
        value={account}
        onChanged={onChanged}
      />
      <LoadingButton label={t("common.next_step", "下一步")} busy={isBusy} />
    </form>
  );
}
