import { useState } from "react";
import { type ForgetProof, PasswordForgetVerifyAction } from "~/actions/session/password_forget";
import { nav } from "~/base/nav";
import { showOperationError } from "~/base/operation_error";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { phoneWithoutCountryCode } from "~/store/entries/display_name";
import { perform } from "~/store/store";
import { useEntry } from "~/widgets/navigator/entry";
import { SimplePageFrame } from "~/widgets/page_frame/SimplePageFrame";
import { useHiddenAddressCodes } from "~/widgets/verification/useHiddenAddressCodes";
import { VerificationCodeForm } from "~/widgets/verification/VerificationCodeForm";
import { AccountStep } from "./AccountStep";
import { MethodStep } from "./MethodStep";
import { NewPasswordStep } from "./NewPasswordStep";

const { USER_FORGET_LOGIN_PASSWORD_EMAIL, USER_FORGET_LOGIN_PASSWORD_PHONE } =
  dto.PasswordForgetMethod;

type PasswordResetStep =
  | { readonly name: "INIT" | "PRECHECK" }
  | { readonly name: "CODE"; readonly method: dto.PasswordForgetMethod }
  | { readonly name: "PASSWORD"; readonly proof: ForgetProof };

/** From a forgotten password to a new one: the account, an address of it, the code sent there. */
export function PasswordResetPage() {
  const { t } = useTranslation("pages.login.password_reset");
  const { id } = useEntry();
  const [step, setStep] = useState<PasswordResetStep>({ name: "INIT" });
  const [account, setAccount] = useState("");
  const [offer, setOffer] = useState(dto.emptyOf(dto.UserLoginPasswordForgetRespSchema));
  const { emailCode, phoneCode } = useHiddenAddressCodes("forget_password", offer, account);

  const titles = {
    INIT: t("reset.init.title", "忘记密码"),
    PRECHECK: t("reset.precheck.title", "选择找回方式"),
    CODE: t("reset.code.title", "输入验证码"),
    PASSWORD: t("reset.password.title", "输入新密码"),
  };
  const back = () => {
    if (step.name === "PRECHECK") setStep({ name: "INIT" });
    else if (step.name === "CODE") setStep({ name: "PRECHECK" });
    else nav.close(id);
  };

  const verify = async (proof: ForgetProof) => {
    const { ok, reason } = await perform(new PasswordForgetVerifyAction({ proof }));
    // Whoever has gone back meanwhile stays there.
    if (ok) setStep((now) => (now === step ? { name: "PASSWORD", proof } : now));
    else showOperationError(reason);
  };

  const view = () => {
    switch (step.name) {
      case "INIT":
        return (
          <AccountStep
            account={account}
            onChanged={setAccount}
            onFound={(found) => {
              setOffer(found);
              setStep({ name: "PRECHECK" });
            }}
          />
        );
      case "PRECHECK":
        return (
          <MethodStep offer={offer} onChosen={(method) => setStep({ name: "CODE", method })} />
        );
      case "CODE":
        return step.method === USER_FORGET_LOGIN_PASSWORD_EMAIL ? (
          <VerificationCodeForm
            hint={t("email.hint", "为了您的账号安全，需要验证发送至邮箱 {{email}} 的验证码", {
              variables: { email: offer.email.emailSecure },
            })}
            sending={emailCode}
            onVerify={(code) =>
              verify({
                handle: account,
                method: USER_FORGET_LOGIN_PASSWORD_EMAIL,
                email: { emailCodeId: emailCode.id, emailCode: code },
              })
            }
          />
        ) : (
          <VerificationCodeForm
            hint={t("phone.hint", "为了您的账号安全，需要验证发送至手机 {{phone}} 的验证码", {
              variables: { phone: phoneWithoutCountryCode(offer.phone.phoneSecure) },
            })}
            sending={phoneCode}
            onVerify={(code) =>
              verify({
                handle: account,
                method: USER_FORGET_LOGIN_PASSWORD_PHONE,
                phone: { phoneCodeId: phoneCode.id, phoneCode: code },
              })
            }
          />
        );
      case "PASSWORD":
        return <NewPasswordStep account={account} proof={step.proof} />;
    }
  };
  return (
    <SimplePageFrame title={titles[step.name]} onBack={back}>
      {view()}
    </SimplePageFrame>
  );
}
