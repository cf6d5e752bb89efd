/*
 * Joins one channel of the hidden address codes to the general code form: `by` picks both the
 * address shown in the hint and the sending state, and a typed code goes to `onVerify` together
 * with the id of the code that was sent.
 */
import { useTranslation } from "~/common/useTranslation";
import type { HiddenAddressCodes } from "./useHiddenAddressCodes";
import { VerificationCodeForm } from "./VerificationCodeForm";

/** That a member has read what went to an address of theirs. */
type AddressProof =
  | { readonly email: { readonly emailCodeId: string; readonly emailCode: string } }
  | { readonly phone: { readonly phoneCodeId: string; readonly phoneCode: string } };

interface AddressCodeFormProps {
  readonly by: "email" | "phone";
  readonly codes: HiddenAddressCodes;
  readonly onVerify: (proof: AddressProof) => Promise<unknown>;
}

/** Asks for the code that goes to the member's mailbox or phone. */
export function AddressCodeForm({ by, codes, onVerify }: AddressCodeFormProps) {
  const { t } = useTranslation("widgets.verification");
  const { address, sending } = codes[by];
  const hints = {
    email: t("email.hint", "为了您的账号安全，需要验证发送至邮箱 {{email}} 的验证码", {
      variables: { email: address },
    }),
    phone: t("phone.hint", "为了您的账号安全，需要验证发送至手机 {{phone}} 的验证码", {
      variables: { phone: address },
    }),
  };
  // Made anew on each render, so once a resend has changed `sending.id`, the proof names the
  // latest code and not the one before.
  const proofOf = (code: string): AddressProof =>
    by === "email"
      ? { email: { emailCodeId: sending.id, emailCode: code } }
      : { phone: { phoneCodeId: sending.id, phoneCode: code } };
  return (
    <VerificationCodeForm
      hint={hints[by]}
      sending={sending}
      onVerify={(code) => onVerify(proofOf(code))}
    />
  );
}
