/** What I sign in with, and how I prove that it's me. The server may ask for a second factor first. */
import { isServerRefusal, serverPasswordHash, throwingApiClient } from "~/api";
import { QuietRefusal } from "~/base/refusal";
import * as dto from "~/dto";
import { action } from "~/store/event_bus";
import { emit, registerReducer } from "~/store/store";
import { UserProfileLoadAction } from "./user";

/** Succeeds once I may make delicate changes. */
export class TwoFactorCheckAction extends action() {}

export class PasswordUpdateAction extends action<{ oldPassword: string; newPassword: string }>() {}
export class LoginUsernameUpdateAction extends action<{ newUsername: string }>() {}

/** Takes an address to sign in with, which a code has proved to be mine. Without one it removes mine. */
export class LoginAddressUpdateAction extends action<{
  by: "email" | "phone";
  bound?: { address: string; codeId: string; code: string };
}>() {}

/**
 * Asks for a second factor from now on, or no more, or begins anew with another authenticator. Gives
 * what the authenticator has to scan, or "". Without `otpUri` the answer got lost, and with it perhaps the
 * only key to the account: the same change once more brings a new one.
 */
export class TwoFactorAuthUpdateAction extends action<
  { change: "enable" | "disable" | "resetOtp" },
  { readonly otpUri?: string }
>() {}

export function accountReducersRegister() {
  registerReducer(TwoFactorCheckAction, async () => {
    await throwingApiClient.userTwoFactorAuthVerify({});
  });

  registerReducer(PasswordUpdateAction, async ({ oldPassword, newPassword }) => {
    await throwingApiClient.userSecretPasswordUpdate({
      oldPasswordHash: await serverPasswordHash(oldPassword),
      newPasswordHash: await serverPasswordHash(newPassword),
    });
  });

  registerReducer(LoginUsernameUpdateAction, async ({ newUsername }) => {
    await throwingApiClient.userSecretLoginUsernameUpdate({ newUsername });
    emit(new UserProfileLoadAction());
  });

  registerReducer(LoginAddressUpdateAction, async ({ by, bound }) => {
    if (by === "email") {
      await throwingApiClient.userSecretLoginEmailUpdate(
        bound ? { newEmail: bound.address, emailCodeId: bound.codeId, emailCode: bound.code } : {},
      );
    } else {
      await throwingApiClient.userSecretLoginPhoneUpdate(
        bound ? { newPhone: bound.address, phoneCodeId: bound.codeId, phoneCode: bound.code } : {},
      );
    }
    emit(new UserProfileLoadAction());
  });

  registerReducer(TwoFactorAuthUpdateAction, async ({ change }) => {
    const request = twoFactorChanges[change];
    const answer = await throwingApiClient.userTwoFactorAuthUpdate(request).catch((error) => {
      if (isServerRefusal(error)) throw new QuietRefusal();
    });
    emit(new UserProfileLoadAction());
    return { otpUri: answer?.otp.otpUri };
  });
}

const twoFactorChanges = {
  enable: {
    userTwoFactorAuth: {
      defaultMethod: dto.TwoFactorAuthMethod.TWO_FA_OTP,
      otp: { enableOtp: true },
    },
    // An answer that got lost may have had a key that nobody has seen.
    resetOtp: true,
  },
  disable: {
    userTwoFactorAuth: {
      otp: { enableOtp: false },
      email: { enableEmail: false },
      phone: { enablePhone: false },
    },
  },
  resetOtp: { resetOtp: true },
};
