/*
 * Replaces a new member's initial password by one of their own and signs them in with it.
 * Submitting runs two calls in a fixed order: the activation, which proves itself with the hash of
 * the initial password, and then an ordinary password login. A ref remembers that the activation
 * went through, so a further attempt after a failed login repeats the login alone. A failure of
 * either call ends in a toast, and the form opens again while the login page is still there.
 */
import { type SyntheticEvent, useRef, useState } from "react";
import { passwordLogin, userActivate } from "~/actions/session/login";
import { minPasswordLength } from "~/base/digest";
import { logError } from "~/base/log";
import { nav } from "~/base/nav";
import { refusalOf } from "~/base/refusal";
import { showErrorToast } from "~/base/toast";
import { useTranslation } from "~/common/useTranslation";
import { PasswordInput } from "~/widgets/field/PasswordInput";
import { TextField } from "~/widgets/field/TextField";
import { LoadingButton } from "~/widgets/LoadingButton";
import { SimplePageFrame } from "~/widgets/page_frame/SimplePageFrame";

interface UserActivatePageProps {
  readonly account: string;
  /** Of the initial password, with which the member has just tried to sign in. */
  readonly inactivePasswordHash: string;
}

/** Someone who is new here chooses a password of their own, and is in. */
export function UserActivatePage({ account, inactivePasswordHash }: UserActivatePageProps) {
  const { t } = useTranslation("pages.login.activate.user_activate_page");
  const [password, setPassword] = useState("");
  const [loading, setLoading] = useState(false);
  const field = useRef<HTMLInputElement>(null);
  // A ref, since it has to outlast renders but changes nothing on the screen.
  const isActive = useRef(false);

  const submit = async (event: SyntheticEvent) => {
    event.preventDefault();
    // Counted as typed, without trimming, so spaces add to the length.
    if (password.length < minPasswordLength) {
      field.current?.focus();
      return showErrorToast(t("new_password_is_not_valid", "新密码长度不能小于 8"));
    }
    setLoading(true);
    try {
      if (!isActive.current) await userActivate(account, inactivePasswordHash, password);
      // Reached only when the activation didn't throw; after a failed one the next submit tries it
      // again.
      isActive.current = true;
      await passwordLogin(account, password);
    } catch (error) {
      // A refusal is shown in its own words and isn't logged. Anything else goes to the log, and
      // the user gets the general text.
      const refusal = refusalOf(error);
      if (!refusal) logError("the account couldn't be activated", error);
      showErrorToast(refusal ?? t("login_failed", "登录失败"));
    }
    if (nav.find("/login")) setLoading(false); // else the home is on its way
  };

  // The account field has no change handler and is skipped by the tab key. Its `username` hint
  // lets a password manager file the new password under this account.
  return (
    <SimplePageFrame title={t("activate_title", "激活用户")}>
      <form onSubmit={submit} inert={loading}>
        <TextField
          name="username"
          autoComplete="username"
          tabIndex={-1}
          placeholder={t("account", "账号")}
          value={account}
        />
        <PasswordInput
          ref={field}
          name="new-password"
          autoComplete="new-password"
          autoFocus
          placeholder={t("new_password.placeholder", "新密码")}
          value={password}
          onChanged={setPassword}
        />
        <LoadingButton label={t("activate", "激活")} busy={loading} />
      </form>
    </SimplePageFrame>
  );
}
