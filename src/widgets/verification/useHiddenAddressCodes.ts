import { VerificationCodeSendAction } from "~/actions/session/verification";
import type * as dto from "~/dto";
import { phoneWithoutCountryCode } from "~/store/entries/display_name";
import { perform } from "~/store/store";
import { useVerificationCode } from "./useVerificationCode";

/**
 * One-time codes to a member's own addresses, of which the server shows a part and gives a token.
 * `account` tells the member apart from others whose codes the same page has asked for.
 */
export function useHiddenAddressCodes(
  usage: "forget_password" | "two_factor_auth",
  { email, phone }: dto.UserTwoFactorAuthPrecheck | dto.UserLoginPasswordForgetResp,
  account?: string,
) {
  const emailCode = useVerificationCode({
    address: account,
    length: email.emailCodeLength,
    request: (lastId) => {
      const authToken = email.emailAuthToken;
      return perform(new VerificationCodeSendAction({ by: "email", usage, lastId, authToken }));
    },
  });
  const phoneCode = useVerificationCode({
    address: account,
    length: phone.phoneCodeLength,
    request: (lastId) => {
      const authToken = phone.phoneAuthToken;
      return perform(new VerificationCodeSendAction({ by: "phone", usage, lastId, authToken }));
    },
  });
  return {
    email: { address: email.emailSecure, sending: emailCode },
    phone: { address: phoneWithoutCountryCode(phone.phoneSecure), sending: phoneCode },
  };
}

export type HiddenAddressCodes = ReturnType<typeof useHiddenAddressCodes>;
