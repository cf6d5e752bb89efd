/*
 * Leads through the password reset as a small state machine: account, choice of method, code, new
 * password. The page holds what has to outlast a step, namely the account, the server's offer and
 * the codes, while the steps report back through callbacks that move it on. A proof arises from
 * the code form, is verified by the server, and only then opens the last step.
 */
import { useState } from "react";
import { type ForgetProof, PasswordForgetVerifyAction } from "~/actions/session/password_forget";
import { nav } from "~/base/nav";
import { performAndTell } from "~/common/perform_and_tell";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { useEntry } from "~/widgets/navigator/entry";
import { SimplePageFrame } from "~/widgets/page_frame/SimplePageFrame";
import { AddressCodeForm } from "~/widgets/verification/AddressCodeForm";
import { useHiddenAddressCodes } from "~/widgets/verification/useHiddenAddressCodes";
import { VerificationMethods } from "~/widgets/verification/VerificationMethods";
import { AccountStep } from "./AccountStep";
import { NewPasswordStep } from "./NewPasswordStep";

const { USER_FORGET_LOGIN_PASSWORD_EMAIL, USER_FORGET_LOGIN_PASSWORD_PHONE } =
  dto.PasswordForgetMethod;

/**
 * Tells the method list which kind of address stands behind a method. `as const` keeps the pairs
 * as tuples with literal values, as the typed map needs them.
 */
const methods = new Map([
  [USER_FORGET_LOGIN_PASSWORD_EMAIL, "email"],
  [USER_FORGET_LOGIN_PASSWORD_PHONE, "phone"],
] as const);

/**
 * A step carries just what it needs: without a proof the step for the new password can't even be
 * expressed.
 */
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
  // An empty offer until an account is found, since the hook below must be called in every render.
  const [offer, setOffer] = useState(dto.emptyOf(dto.UserLoginPasswordForgetRespSchema));
  const codes = useHiddenAddressCodes("forget_password", offer, account);

  const titles = {
    INIT: t("reset.init.title", "忘记密码"),
    PRECHECK: t("reset.precheck.title", "选择找回方式"),
    CODE: t("reset.code.title", "输入验证码"),
    PASSWORD: t("reset.password.title", "输入新密码"),
  };
  // One step back from the choice or the code. From the new password it closes the page rather
  // than returning to a code that was already accepted.
  const back = () => {
    if (step.name === "PRECHECK") setStep({ name: "INIT" });
    else if (step.name === "CODE") setStep({ name: "PRECHECK" });
    else nav.close(id);
  };

  const verify = async (proof: ForgetProof) => {
    // Compares the step object, not its name. Going back and choosing the same method again makes
    // a new object, so a late answer to the earlier attempt doesn't move the page on.
    const { ok } = await performAndTell(new PasswordForgetVerifyAction({ proof }));
    // Whoever has gone back meanwhile stays there.
    if (ok) setStep((now) => (now === step ? { name: "PASSWORD", proof } : now));
  };

  const view = () => {
    switch (step.name) {
      case "INIT":
        return (
          <AccountStep
            account={account}
            onChanged={setAccount}
            onFound={(found) => {
              // React applies both changes in one render, so the choice of methods never shows
              // with the previous offer.
              setOffer(found);
              setStep({ name: "PRECHECK" });
            }}
          />
        );
      case "PRECHECK":
        return (
          <VerificationMethods
            hint={t("precheck.hint", "需要完成身份验证，请选择验证方式")}
            offered={offer.methodList}
            known={methods}
            codes={codes}
            onChosen={(method) => setStep({ name: "CODE", method })}
          />
        );
      case "CODE":
        // The form supplies its part of the proof; the account and the chosen method are added
        // here.
        return (
          <AddressCodeForm
            by={step.method === USER_FORGET_LOGIN_PASSWORD_EMAIL ? "email" : "phone"}
            codes={codes}
            onVerify={(proof) => verify({ handle: account, method: step.method, ...proof })}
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
