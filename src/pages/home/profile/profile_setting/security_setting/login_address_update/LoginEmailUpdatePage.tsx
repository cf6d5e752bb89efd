/*
 * Supplies the e-mail side of the shared address page: the format check, the address as typed, and
 * the texts. The steps, requests and closing all happen in LoginAddressUpdate.
 */
import isEmail from "validator/es/lib/isEmail";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { LoginAddressUpdate } from "./LoginAddressUpdate";

/** My e-mail address for signing in. */
export function LoginEmailUpdatePage() {
  const { t } = useTranslation(
    "pages.home.profile.profile_setting.security_setting.login_email_update",
  );
  // Decides only the wording: a title, hint and placeholder for changing an address or for binding
  // a first one. A missing and an empty address both count as not bound.
  const isBound = useStoreSelector(({ profile }) => Boolean(profile.userSecret?.userLoginEmail));
  const newOne = isBound
    ? {
        title: t("update_email.title", "修改登录邮箱"),
        hint: t("email.hint", "修改登录邮箱之后，旧登录邮箱将无法登录此账号"),
        placeholder: t("email.placeholder", "请填写新邮箱"),
      }
    : {
        title: t("bind_email.title", "绑定登录邮箱"),
        hint: t("bind.hint", "绑定邮箱后，您将可以使用该邮箱进行登录和两步验证等操作"),
        placeholder: t("bind.placeholder", "请填写邮箱"),
      };
  return (
    <LoginAddressUpdate
      by="email"
      isAddress={isEmail}
      addressOf={(typed) => typed}
      texts={{
        ...newOne,
        update: {
          title: t("init.update.title", "修改邮箱"),
          description: t("init.update.desc", "重新绑定登录邮箱"),
        },
        unbind: {
          title: t("init.unbind.title", "解绑邮箱"),
          description: t("init.unbind.desc", "解除绑定登录邮箱"),
        },
        unbindQuestion: {
          title: t("unbind.title", "解绑登录邮箱"),
          content: t("unbind.content", "确定要解绑登录邮箱吗？"),
        },
        unbound: t("unbind.successful", "已成功解绑登录邮箱"),
        formatError: t("email.error.format", "您输入的邮箱格式有误"),
        // Shows the typed address, which for e-mail is also exactly what is sent, since addressOf
        // returns it unchanged.
        codeHint: (email) =>
          t("code.hint", "验证码将发送至邮箱 {{email}}", { variables: { email } }),
        updated: t("update.successful", "已成功修改登录邮箱"),
      }}
    />
  );
}
