/*
 * Supplies the phone side of the shared address page, which does the steps and requests. Unlike an
 * e-mail address, a number is put through formatPhoneNumber before it is sent, so what is typed
 * and what the server gets may differ.
 */
import { formatPhoneNumber, isPhoneNumber } from "~/base/phone_number";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { LoginAddressUpdate } from "./LoginAddressUpdate";

/** My phone number for signing in. */
export function LoginPhoneUpdatePage() {
  const { t } = useTranslation(
    "pages.home.profile.profile_setting.security_setting.login_phone_update",
  );
  // Chooses between the texts for changing a number and those for binding a first one; the
  // requests are the same for both.
  const isBound = useStoreSelector(({ profile }) => Boolean(profile.userSecret?.userLoginPhone));
  const newOne = isBound
    ? {
        title: t("update_phone.title", "修改登录手机号"),
        hint: t("phone.hint", "修改登录手机号之后，旧登录手机号将无法登录此账号"),
        placeholder: t("phone.placeholder", "请填写新手机号"),
      }
    : {
        title: t("bind_phone.title", "绑定登录手机号"),
        hint: t("bind.hint", "绑定手机号后，您将可以使用该手机号进行登录和两步验证等操作"),
        placeholder: t("bind.placeholder", "请填写手机号"),
      };
  return (
    <LoginAddressUpdate
      by="phone"
      isAddress={isPhoneNumber}
      addressOf={formatPhoneNumber}
      texts={{
        ...newOne,
        update: {
          title: t("init.update.title", "修改手机号"),
          description: t("init.update.desc", "重新绑定登录手机号"),
        },
        unbind: {
          title: t("init.unbind.title", "解绑手机号"),
          description: t("init.unbind.desc", "解除绑定登录手机号"),
        },
        unbindQuestion: {
          title: t("unbind.title", "解绑登录手机号"),
          content: t("unbind.content", "确定要解绑登录手机号吗？"),
        },
        unbound: t("unbind.successful", "已成功解绑登录手机号"),
        formatError: t("phone.error.format", "您输入的手机号格式有误"),
        // Gets the number as the member typed it, not the formatted one that goes with the
        // request.
        codeHint: (phone) =>
          t("code.hint", "验证码将发送至手机 {{phone}}", { variables: { phone } }),
        updated: t("update.successful", "已成功修改登录手机号"),
      }}
    />
  );
}
