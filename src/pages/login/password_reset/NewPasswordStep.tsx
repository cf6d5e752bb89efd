/*
 * Sets the new password, the last step of the reset. `useNewPassword` supplies the fields, their
 * value and the check for mistakes; when there is none, the password goes to the server together
 * with the proof from the verified code. Success closes the whole reset page, while a failure
 * leaves the step open with its input.
 */
import type { SyntheticEvent } from "react";
import { type ForgetProof, PasswordForgetResetAction } from "~/actions/session/password_forget";
import { nav } from "~/base/nav";
import { showErrorToast, showSuccessToast } from "~/base/toast";
import { useOneAtATime } from "~/common/useOneAtATime";
import { useTranslation } from "~/common/useTranslation";
import { perform } from "~/store/store";
import { FormAccount } from "~/widgets/field/FormAccount";
import { useNewPassword } from "~/widgets/field/useNewPassword";
import { LoadingButton } from "~/widgets/LoadingButton";
import { useEntry } from "~/widgets/navigator/entry";

interface NewPasswordStepProps {
  readonly account: string;
  /** One that the server has accepted. */
  readonly proof: ForgetProof;
}

/** The new password. Then the login page takes it. */
export function NewPasswordStep({ account, proof }: NewPasswordStepProps) {
  const { t } = useTranslation("pages.login.password_reset");
  // The id of the navigator entry this step lies in, kept so that exactly this page is closed
  // later, whatever is open by then.
  const { id } = useEntry();
  const { isBusy, run } = useOneAtATime();
  const { newPassword, mistake, fields } = useNewPassword(
    {
      placeholder: t("new_password", "新密码（至少8位）"),
      repeatPlaceholder: t("repeat_password", "重复密码"),
      missing: t("new_password_is_empty", "新密码不能为空"),
      tooShort: t("new_password_is_not_valid", "新密码长度不能小于 8"),
      different: t("repeat_new_password_is_not_valid", "两次输入的密码不相同"),
    },
    { autoFocus: true },
  );

  const submit = async (event: SyntheticEvent) => {
    event.preventDefault();
    // Gives the text for what is wrong, such as an empty, short or differently repeated password,
    // or nothing when it can be sent.
    const reason = mistake();
    if (reason) return showErrorToast(reason);
    await run(async () => {
      const { ok } = await perform(new PasswordForgetResetAction({ proof, newPassword }));
      // `perform` reports failure through `ok`, and the user is told here in one general text.
      // Proof and fields stay, so the form can be submitted again.
      if (!ok) return showErrorToast(t("reset_password.failed", "重置密码失败"));
      showSuccessToast(t("reset_password.success", "密码更改成功！"));
      nav.close(id);
    });
  };

  const variables = { handle: account };
  return (
    <form onSubmit={submit} inert={isBusy}>
      <p>{t("password.hint", "请设置 {{handle}} 的新密码", { variables })}</p>
      <FormAccount account={account} />
      {fields}
      <LoadingButton label={t("common.change", "修改")} busy={isBusy} />
    </form>
  );
}
