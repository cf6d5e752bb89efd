/*
 * Lets a signed-in member replace the password by giving the old one. The old password is held
 * here, while useNewPassword owns the two fields for the new one and judges them. On submit the
 * new password is checked first, then the update runs under useOneAtATime, and the page closes
 * only if it succeeded.
 */
import { type SyntheticEvent, useState } from "react";
import { PasswordUpdateAction } from "~/actions/me/account";
import { nav } from "~/base/nav";
import { showErrorToast } from "~/base/toast";
import { performAndTell } from "~/common/perform_and_tell";
import { useOneAtATime } from "~/common/useOneAtATime";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { FormAccount } from "~/widgets/field/FormAccount";
import { PasswordInput } from "~/widgets/field/PasswordInput";
import { useNewPassword } from "~/widgets/field/useNewPassword";
import { LoadingButton } from "~/widgets/LoadingButton";
import { useEntry } from "~/widgets/navigator/entry";
import { SimplePageFrame } from "~/widgets/page_frame/SimplePageFrame";

/** A new password for someone who knows the old one. */
export function PasswordResetSettingPage() {
  const { t } = useTranslation(
    "pages.home.profile.profile_setting.security_setting.password_reset",
  );
  const { id } = useEntry();
  // Goes into the form beside the password fields, with an empty string while the store has no
  // account.
  const account = useStoreSelector(({ profile }) => profile.userSecret?.userLoginUsername);
  const [oldPassword, setOldPassword] = useState("");
  const { isBusy, run } = useOneAtATime();
  // Its fields are rendered below the old password. The texts given here are what mistake() can
  // answer with.
  const { newPassword, mistake, fields } = useNewPassword({
    placeholder: t("new_password.placeholder", "请输入新的密码"),
    repeatPlaceholder: t("new_password_confirm.placeholder", "请再次输入新密码"),
    tooShort: t("password_length_error", "密码长度至少为8位"),
    different: t("new_password_not_equal", "新密码前后不一致"),
  });

  const submit = async (event: SyntheticEvent) => {
    // Keeps the browser from submitting the form itself, which would load the page anew and lose
    // what was typed.
    event.preventDefault();
    // Nothing is sent while the new password has a mistake. The old one isn't judged here; it goes
    // along as typed.
    const reason = mistake();
    if (reason) return showErrorToast(reason);
    await run(async () => {
      const { ok } = await performAndTell(new PasswordUpdateAction({ oldPassword, newPassword }), {
        done: t("update_password.success", "修改密码成功"),
        failed: t("update_password.failed", "修改密码失败"),
      });
      // After a failure the page stays open with the typed passwords, so the member can correct
      // them and try again.
      if (ok) nav.close(id);
    });
  };

  return (
    <SimplePageFrame title={t("update_password.title", "修改密码")}>
      <form onSubmit={submit} inert={isBusy}>
        <p>
          {t("update_password.text", "设置密码后可通过登录账号/手机号/邮箱 + 密码登录{{appName}}")}
        </p>
        <FormAccount account={account ?? ""} />
        <PasswordInput
          name="password"
          autoComplete="current-password"
          autoFocus
          placeholder={t("old_password.placeholder", "请填写旧密码")}
          value={oldPassword}
          onChanged={setOldPassword}
        />
        {fields}
        <p>{t("new_password.tips", "密码长度至少为8位")}</p>
        <LoadingButton label={t("common.change", "修改")} busy={isBusy} />
      </form>
    </SimplePageFrame>
  );
}
