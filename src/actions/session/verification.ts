/** What members prove with that an account or an address is theirs. */
import { type ApiErrorHandler, throwingApiClient } from "~/api";
import { Refusal } from "~/base/refusal";
import * as dto from "~/dto";
import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";

/** What the server tells of a one-time code that it has sent. */
export interface SentCode {
  readonly id: string;
  /** 0 when it doesn't say. */
  readonly length: number;
}

export class VerificationCodeSendAction extends action<
  {
    by: "email" | "phone";
    usage: "login" | "forget_password" | "two_factor_auth" | "bind_login";
    /** The id of the code before, or "". */
    lastId: string;
    /** Of those that the server offered it has given a token instead. */
    address?: string;
    authToken?: string;
  },
  SentCode
>() {}

/** Asks how I can prove that it's me. */
export class TwoFactorPrecheckAction extends action<object, dto.UserTwoFactorAuthPrecheck>() {}

export function verificationReducersRegister() {
  registerReducer(VerificationCodeSendAction, async (action) => {
    const { by, usage, lastId, address = "", authToken } = action;
    if (usage === "login") {
      const request = { phone: address, phoneCodeId: lastId };
      const answer = await throwingApiClient.userLoginPhoneCodeGet(request);
      return { id: answer.phoneCodeId, length: answer.phoneCodeLength };
    }
    const onError = usage === "two_factor_auth" ? leaveToPage : undefined;
    if (by === "email") {
      const { emailCodeId, emailCodeLength } = await throwingApiClient.userEmailCodeGet(
        {
          email: address,
          emailCodeId: lastId,
          emailCodeUsage: usage,
          emailAuthToken: authToken,
        },
        onError,
      );
      return { id: emailCodeId, length: emailCodeLength };
    }
    const { phoneCodeId, phoneCodeLength } = await throwingApiClient.userPhoneCodeGet(
      { phone: address, phoneCodeId: lastId, phoneCodeUsage: usage, phoneAuthToken: authToken },
      onError,
    );
    return { id: phoneCodeId, length: phoneCodeLength };
  });

  registerReducer(TwoFactorPrecheckAction, async () => {
    const answer = await throwingApiClient.userTwoFactorAuthPrecheck({}, leaveToPage);
    if (!dto.isSet(answer, "twoFactorAuthPrecheck")) throw new Refusal();
    return answer.twoFactorAuthPrecheck;
  });
}

/** The standard handler would have a call of the verification page wait for that very page. */
const leaveToPage: ApiErrorHandler = async () => undefined;
