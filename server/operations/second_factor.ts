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

  userTwoFactorAuthVerify({ world, me, login }, { userTwoFactorAuthVerify }) {
    checkProof(world, me, userTwoFactorAuthVerify);
    login.provenAt = world.now();
    return {};
  },

  /** Without any field it turns the one-time passwords on or off. */
  userTwoFactorAuthUpdate({ world, me, login }, request) {
    checkSecondFactor(world, login);
    const { account } = me;
    const { twoFactor, otpSecret } = account;
    const enableOtp = request.resetOtp || !twoFactor.otp.enableOtp;
    account.twoFactor = dto.isSet(request, "userTwoFactorAuth")
      ? request.userTwoFactorAuth
      : dto.change(twoFactor, { otp: dto.make(dto.UserTwoFactorAuth_OTPSchema, { enableOtp }) });
    account.version = world.newVersion();

    const needsSecret = account.twoFactor.otp.enableOtp && (request.resetOtp || !otpSecret);
    if (!account.twoFactor.otp.enableOtp) account.otpSecret = undefined;
    else if (needsSecret) account.otpSecret = newOtpSecret();
    const uri = needsSecret && account.otpSecret && otpUri(account.otpSecret, account.username);
    return { otp: uri ? { otpUri: uri } : undefined };
  },
} satisfies Operations;
