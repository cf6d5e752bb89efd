/*
 * Draws the hint and one card for each offered method that has an entry in a local map, and
 * reports the tapped method through onChosen. It keeps no choice itself. The email and phone cards
 * name the address from the precheck, the phone without its country code.
 */
import { iconEmail, iconMessage, iconSafe, iconTwoFactorAuthOtp } from "~/common/icons";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { phoneWithoutCountryCode } from "~/store/entries/display_name";
import { ChoiceCard } from "~/widgets/ChoiceCard";

const { TWO_FA_PASSWORD, TWO_FA_OTP, TWO_FA_EMAIL, TWO_FA_PHONE } = dto.TwoFactorAuthMethod;

interface MethodListProps {
  readonly precheck: dto.UserTwoFactorAuthPrecheck;
  readonly onChosen: (method: dto.TwoFactorAuthMethod) => void;
}

/** The ways that the server offers, in its order. One that we don't know isn't shown. */
export function MethodList({ precheck, onChosen }: MethodListProps) {
  const { t } = useTranslation("pages.two_factor_auth");
  const email = precheck.email.emailSecure;
  const phone = phoneWithoutCountryCode(precheck.phone.phoneSecure);
  // The map only gives each method its looks. Which cards show, and in what order, follows
  // methodList, so a new method needs an entry here before it can be chosen.
  const cards = new Map([
    [
      TWO_FA_PASSWORD,
      {
        icon: iconSafe,
        title: t("method.password.title", "密码验证"),
        description: t("method.password.desc", "通过登录密码进行验证"),
      },
    ],
    [
      TWO_FA_OTP,
      {
        icon: iconTwoFactorAuthOtp,
        title: t("method.otp.title", "动态口令 OTP"),
        description: t("method.otp.desc", "通过动态口令 OTP 进行验证"),
      },
    ],
    [
      TWO_FA_EMAIL,
      {
        icon: iconEmail,
        title: t("method.email.title", "电子邮件验证码"),
        description: t("method.email.desc", "通过 {{email}} 接收邮件", { variables: { email } }),
      },
    ],
    [
      TWO_FA_PHONE,
      {
        icon: iconMessage,
        title: t("method.phone.title", "手机验证码"),
        description: t("method.phone.desc", "通过 {{phone}} 接收短信", { variables: { phone } }),
      },
    ],
  ]);
  return (
    <>
      <p>{t("precheck.hint", "为了你的账号安全，需完成身份验证，请选择验证方式")}</p>
      {precheck.methodList.map((method) => {
        // A method without an entry gives undefined, which React draws as nothing: for a list of
        // OTP and an unlisted method, one card shows.
        const card = cards.get(method);
        return card && <ChoiceCard key={method} {...card} onTap={() => onChosen(method)} />;
      })}
    </>
  );
}
