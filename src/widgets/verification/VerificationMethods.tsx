/*
 * Turns the offered methods into a list of cards to choose from. `known` maps a method's number to
 * one of four kinds, the kind picks the icon and texts from a table, and a tap hands the number
 * itself back through `onChosen`. So callers that number their methods differently can share the
 * same cards.
 */
import { iconEmail, iconMessage, iconSafe, iconTwoFactorAuthOtp } from "~/common/icons";
import { useTranslation } from "~/common/useTranslation";
import { ChoiceCard } from "~/widgets/ChoiceCard";
import type { HiddenAddressCodes } from "./useHiddenAddressCodes";

interface VerificationMethodsProps<Method> {
  readonly hint: string;
  /** What the server offers, in its order. One that we don't know isn't shown. */
  readonly offered: readonly Method[];
  readonly known: ReadonlyMap<Method, "password" | "otp" | "email" | "phone">;
  readonly codes: HiddenAddressCodes;
  readonly onChosen: (method: Method) => void;
}

/** The ways in which a member can prove who they are. */
export function VerificationMethods<Method extends number>(
  props: VerificationMethodsProps<Method>,
) {
  const { hint, offered, known, codes, onChosen } = props;
  const { t } = useTranslation("widgets.verification");
  // All four are built on each render, offered or not, so `codes` must hold both addresses even
  // where only a password is offered.
  const cards = {
    password: {
      icon: iconSafe,
      title: t("method.password.title", "密码验证"),
      description: t("method.password.desc", "通过登录密码进行验证"),
    },
    otp: {
      icon: iconTwoFactorAuthOtp,
      title: t("method.otp.title", "动态口令 OTP"),
      description: t("method.otp.desc", "通过动态口令 OTP 进行验证"),
    },
    email: {
      icon: iconEmail,
      title: t("method.email.title", "电子邮件验证码"),
      description: t("method.email.desc", "通过 {{email}} 接收邮件", {
        variables: { email: codes.email.address },
      }),
    },
    phone: {
      icon: iconMessage,
      title: t("method.phone.title", "手机验证码"),
      description: t("method.phone.desc", "通过 {{phone}} 接收短信", {
        variables: { phone: codes.phone.address },
      }),
    },
  };
  return (
    <>
      <p>{hint}</p>
      {offered.map((method) => {
        // Undefined for a method missing from `known`, which React draws as nothing.
        const kind = known.get(method);
        return kind && <ChoiceCard key={method} {...cards[kind]} onTap={() => onChosen(method)} />;
      })}
    </>
  );
}
