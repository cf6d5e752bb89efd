/*
 * Turns the offered verification methods into cards to choose from. Texts and icons for email and
 * phone are prepared in a map, and the server's list decides which of them appear and in which
 * order. A tap hands the method itself, not the card, to `onChosen`.
 */
import { iconEmail, iconMessage } from "~/common/icons";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { phoneWithoutCountryCode } from "~/store/entries/display_name";
import { ChoiceCard } from "~/widgets/ChoiceCard";

interface MethodStepProps {
  readonly offer: dto.UserLoginPasswordForgetResp;
  readonly onChosen: (method: dto.PasswordForgetMethod) => void;
}

/** To which of the account's addresses a code goes. */
export function MethodStep({ offer, onChosen }: MethodStepProps) {
  const { t } = useTranslation("pages.login.password_reset");
  const email = offer.email.emailSecure;
  const phone = phoneWithoutCountryCode(offer.phone.phoneSecure);
  // Both cards are built even when one address is empty; a card that isn't in the offer is simply
  // not looked up.
  const cards = new Map([
    [
      dto.PasswordForgetMethod.USER_FORGET_LOGIN_PASSWORD_EMAIL,
      {
        icon: iconEmail,
        title: t("method.email.title", "电子邮件验证码"),
        description: t("method.email.desc", "通过 {{email}} 接收邮件", { variables: { email } }),
      },
    ],
    [
      dto.PasswordForgetMethod.USER_FORGET_LOGIN_PASSWORD_PHONE,
      {
        icon: iconMessage,
        title: t("method.phone.title", "手机验证码"),
        description: t("method.phone.desc", "通过 {{phone}} 接收短信", { variables: { phone } }),
      },
    ],
  ]);
  return (
    <>
      <p>{t("precheck.hint", "需要完成身份验证，请选择验证方式")}</p>
      {offer.methodList.map((method) => {
        // A method without a card here gives `undefined`, which React leaves out, so an unfamiliar
        // method in the list does no harm.
        const card = cards.get(method);
        return card && <ChoiceCard key={method} {...card} onTap={() => onChosen(method)} />;
      })}
    </>
  );
}
