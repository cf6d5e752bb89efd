import { useState } from "react";
import type { TwoFactorPageProps } from "~/api";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { phoneWithoutCountryCode } from "~/store/entries/display_name";
import { useHiddenAddressCodes } from "~/widgets/verification/useHiddenAddressCodes";
import { VerificationCodeForm } from "~/widgets/verification/VerificationCodeForm";
import { MethodList } from "./MethodList";
import { PasswordProof } from "./PasswordProof";
import styles from "./TwoFactorAuthPage.module.css";

const { TWO_FA_UNKNOWN, TWO_FA_PASSWORD, TWO_FA_OTP, TWO_FA_EMAIL, TWO_FA_PHONE } =
  dto.TwoFactorAuthMethod;

interface TwoFactorFormsProps extends Pick<TwoFactorPageProps, "onVerify"> {
  readonly precheck: dto.UserTwoFactorAuthPrecheck;
}

/** Lets the user choose how to prove who they are, and takes the proof. */
export function TwoFactorForms({ precheck, onVerify }: TwoFactorFormsProps) {
  const { t } = useTranslation("pages.two_factor_auth");
  const [method, setMethod] = useState(() => firstMethod(precheck));
  const [password, setPassword] = useState("");
  const { emailCode, phoneCode } = useHiddenAddressCodes("two_factor_auth", precheck);

  const form = () => {
    switch (method) {
      case TWO_FA_PASSWORD:
        return (
          <PasswordProof
            password={password}
            onChanged={setPassword}
            onVerify={(passwordHash) => onVerify({ method, password: { passwordHash } })}
          />
        );
      case TWO_FA_OTP:
        return (
          <VerificationCodeForm
            key={method}
            hint={t(
              "otp.hint",
              "为了你的账号安全，需完成身份验证，请输入动态口令 OTP 身份验证应用生成的数字",
            )}
            length={precheck.otp.otpLength || 6}
            autoFocus
            onVerify={(otp) => onVerify({ method, otp: { otp } })}
          />
        );
      case TWO_FA_EMAIL:
        return (
          <VerificationCodeForm
            key={method}
            hint={t("email.hint", "为了您的账号安全，需要验证发送至邮箱 {{email}} 的验证码", {
              variables: { email: precheck.email.emailSecure },
            })}
            sending={emailCode}
            onVerify={(code) =>
              onVerify({ method, email: { emailCodeId: emailCode.id, emailCode: code } })
            }
          />
        );
      case TWO_FA_PHONE:
        return (
          <VerificationCodeForm
            key={method}
            hint={t("phone.hint", "为了您的账号安全，需要验证发送至手机 {{phone}} 的验证码", {
              variables: { phone: phoneWithoutCountryCode(precheck.phone.phoneSecure) },
            })}
            sending={phoneCode}
            onVerify={(code) =>
              onVerify({ method, phone: { phoneCodeId: phoneCode.id, phoneCode: code } })
            }
          />
        );
      default:
        return undefined;
    }
  };

  if (method === TWO_FA_UNKNOWN) return <MethodList precheck={precheck} onChosen={setMethod} />;
  const chosenForm = form();
  return (
    chosenForm && (
      <>
        {chosenForm}
        {precheck.methodList.length > 1 && (
          <button type="button" className={styles.others} onClick={() => setMethod(TWO_FA_UNKNOWN)}>
            {t("use_other_methods_to_verify", "使用其他方法验证")}
          </button>
        )}
      </>
    )
  );
}

/** The server's choice, or the only one there is; otherwise the user's. */
function firstMethod({ defaultMethod, methodList }: dto.UserTwoFactorAuthPrecheck) {
  const [onlyOne] = methodList.length === 1 ? methodList : [];
  return defaultMethod || (onlyOne ?? TWO_FA_UNKNOWN);
}
