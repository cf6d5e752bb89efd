import { sessionEndCodes, verificationNeededCode } from "./api_error";
import { type ApiErrorHandler, throwingApiClient } from "./client";
import { passTwoFactor } from "./two_factor";

/** The one that is under way. Whoever needs a second factor meanwhile waits for it too. */
let verification: Promise<true | undefined> | undefined;

/**
 * The standard handler of failed calls. When the server wants a second factor first, the user gives
 * it once, and all calls that wait for it are repeated.
 */
export function apiErrorHandler(onSessionExpired: () => void): ApiErrorHandler {
  const onSessionEnd: ApiErrorHandler = async ({ code }) => {
    if (sessionEndCodes.includes(code)) onSessionExpired();
    return undefined;
  };

  const verify = () =>
    passTwoFactor(async (userTwoFactorAuthVerify) => {
      // With the standard handler this call would wait for itself.
      const request = { userTwoFactorAuthVerify };
      await throwingApiClient.userTwoFactorAuthVerify(request, onSessionEnd);
      return true as const;
    });

  return async (error) => {
    if (error.code !== verificationNeededCode) return onSessionEnd(error);
    verification ??= verify().finally(() => {
      verification = undefined;
    });
    return (await verification) && { retry: true };
  };
}
