/*
 * Holds which method is chosen and draws either the choice or the form for that method.
 * TWO_FA_UNKNOWN stands for "not chosen yet": picking a method leaves that state, and the button
 * below a form returns to it. Each form hands its proof up, where the method is added before it
 * goes to onVerify.
 */
import { useState } from "react";
import type { TwoFactorPageProps } from "~/api";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { AddressCodeForm } from "~/widgets/verification/AddressCodeForm";
import { useHiddenAddressCodes } from "~/widgets/verification/useHiddenAddressCodes";
import { VerificationCodeForm } from "~/widgets/verification/VerificationCodeForm";
import { VerificationMethods } from "~/widgets/verification/VerificationMethods";
import { PasswordProof } from "./PasswordProof";
import styles from "./TwoFactorAuthPage.module.css";

const { TWO_FA_UNKNOWN, TWO_FA_PASSWORD, TWO_FA_OTP, TWO_FA_EMAIL, TWO_FA_PHONE } =
  dto.TwoFactorAuthMethod;

/**
 * Methods that the choice can show, with their short names. One that is added here needs its case
 * in form() too, or choosing it would draw nothing.
 */
const methods = new Map([
  [TWO_FA_PASSWORD, "password"],
  [TWO_FA_OTP, "otp"],
  [TWO_FA_EMAIL, "email"],
  [TWO_FA_PHONE, "phone"],
] as const);

interface TwoFactorFormsProps extends Pick<TwoFactorPageProps, "onVerify"> {
  readonly precheck: dto.UserTwoFactorAuthPrecheck;
}

/** Lets the user choose how to prove who they are, and takes the proof. */
export function TwoFactorForms({ precheck, onVerify }: TwoFactorFormsProps) {
  const { t } = useTranslation("pages.two_factor_auth");
  // The function runs for the first render only, so a later precheck doesn't undo what the user
  // chose.
  const [method, setMethod] = useState(() => firstMethod(precheck));
  // Kept here and not in PasswordProof, so what was typed survives a visit to the other methods.
  const [password, setPassword] = useState("");
  const codes = useHiddenAddressCodes("two_factor_auth", precheck);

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
      // Both share one form, but the key differs, so going from email to phone mounts it afresh.
      // The codes are held above it and outlive the change.
      case TWO_FA_EMAIL:
      case TWO_FA_PHONE:
        return (
          <AddressCodeForm
            key={method}
            by={method === TWO_FA_EMAIL ? "email" : "phone"}
            codes={codes}
            onVerify={(proof) => onVerify({ method, ...proof })}
          />
        );
      default:
        return undefined;
    }
  };

  if (method === TWO_FA_UNKNOWN) {
    return (
      <VerificationMethods
        hint={t("precheck.hint", "为了你的账号安全，需完成身份验证，请选择验证方式")}
        offered={precheck.methodList}
        known={methods}
        codes={codes}
        onChosen={setMethod}
      />
    );
  }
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
  // With a falsy defaultMethod, a list of just OTP opens the OTP form at once, while OTP and email
  // together give TWO_FA_UNKNOWN and so the choice. An empty list gives it too.
  const [onlyOne] = methodList.length === 1 ? methodList : [];
  return defaultMethod || (onlyOne ?? TWO_FA_UNKNOWN);
}
