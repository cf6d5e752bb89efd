/*
 * Tells how a user can prove himself a second time, takes that proof, and changes the settings for
 * it. A proof is noted on the login, while settings and secret belong to the account.
 */
import * as dto from "~/dto";
import type { Operations } from "../operation";
import {
  checkProof,
  checkSecondFactor,
  newOtpSecret,
  otpUri,
  waysToProve,
} from "../world/second_factor";

export const secondFactorOperations = {
  userTwoFactorAuthPrecheck: ({ world, me }) => ({
    twoFactorAuthPrecheck: waysToProve(world, me),
  }),

  /** Without a proof it only asks whether one is due. */
  userTwoFactorAuthVerify({ world, me, login }, request) {
    if (!dto.isSet(request, "userTwoFactorAuthVerify")) {
      checkSecondFactor(world, login);
      return {};
    }
    checkProof(world, me, request.userTwoFactorAuthVerify);
    // Set only once checkProof has let the proof pass, and for this login alone.
    login.provenAt = world.now();
    return {};
  },

  /** Gives a key for the authenticator when there is a new one. */
  userTwoFactorAuthUpdate({ world, me, login }, request) {
    // Comes before any change, so the settings cannot be altered while a proof is still due.
    checkSecondFactor(world, login);
    const { account } = me;
    if (dto.isSet(request, "userTwoFactorAuth")) account.twoFactor = request.userTwoFactorAuth;
    account.version = world.newVersion();
    if (!account.twoFactor.otp.enableOtp) {
      // Switching codes off drops the secret, so switching them on again gives a new key.
      account.otpSecret = undefined;
      return {};
    }
    // An existing secret stays unless a reset is asked for, and its key is not shown again.
    if (account.otpSecret && !request.resetOtp) return {};
    account.otpSecret = newOtpSecret();
    return { otp: { otpUri: otpUri(account.otpSecret, account.username) } };
  },
} satisfies Operations;
