/*
 * Takes the password in a form and passes its hash, not the text, to onVerify. The text belongs to
 * the parent, which gets each change through onChanged; only the busy state lives here.
 */
import type { SyntheticEvent } from "react";
import { serverPasswordHash } from "~/api";
import { logError } from "~/base/log";
import { showOperationError } from "~/base/operation_error";
import { useOneAtATime } from "~/common/useOneAtATime";
import { useTranslation } from "~/common/useTranslation";
import { PasswordInput } from "~/widgets/field/PasswordInput";
import { LoadingButton } from "~/widgets/LoadingButton";

interface PasswordProofProps {
  readonly password: string;
  readonly onChanged: (password: string) => void;
  readonly onVerify: (passwordHash: string) => Promise<void>;
}

/** The login password as the second factor. */
export function PasswordProof({ password, onChanged, onVerify }: PasswordProofProps) {
  const { t } = useTranslation("pages.two_factor_auth");
  const { isBusy, run } = useOneAtATime();

  const submit = (event: SyntheticEvent) => {
    // Without this the browser would submit the form itself and load the page anew.
    event.preventDefault();
    void run(async () => {
      // Hashing and checking share one try, so a failure of either is logged and shown, and the
      // rejection doesn't leave the task. The typed password stays for another attempt.
      try {
        await onVerify(await serverPasswordHash(password));
      } catch (error) {
        logError("the password couldn't be checked", error);
        showOperationError();
      }
    });
  };

  return (
    <form onSubmit={submit}>
      <p>{t("password.hint", "为了你的账号安全，需完成身份验证，请输入您的密码")}</p>
      <PasswordInput
        name="password"
        autoComplete="current-password"
        autoFocus
        placeholder={t("password.placeholder", "请填写密码")}
        value={password}
        onChanged={onChanged}
      />
      <LoadingButton label={t("common.verify", "验证")} busy={isBusy} />
    </form>
  );
}
