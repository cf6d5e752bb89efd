/** The way in: a guest meets the server and proves who they are, and their session begins. */
import {
  AppInfo,
  buildClientInfo,
  buildDeviceInfo,
  initApi,
  passTwoFactor,
  throwingApiClient,
} from "~/api";
import { changeLoginInfo, type LoginInfo } from "~/api/login_info";
import { delayMs } from "~/base/delay";
import { passwordHash } from "~/base/digest";
import { nav } from "~/base/nav";
import { formatPhoneNumber, isPhoneNumber } from "~/base/phone_number";
import type { ChangesOf } from "~/base/record";
import { legalVersion } from "~/base/website";
import * as dto from "~/dto";
import { emit } from "~/store/store";
import { ClientInitAction } from "./client_init";

/**
 * Meets the server at this address, for someone who isn't signed in. It hears of the device only after
 * they have agreed to the privacy policy. Gives nothing when it can't be reached or isn't set up yet.
 */
export async function visitServer(
  backendUrl: string,
  { agreed }: { agreed: boolean },
): Promise<AppInfo | undefined> {
  const server = await initApi({
    appInfo: new AppInfo({ backendUrl }),
    deviceInfo: agreed ? await buildDeviceInfo() : undefined,
    clientInfo: buildClientInfo(),
    env: "",
    shouldInit: true,
  });
  if (!server || server.clientInitResp.serverNeedSetup) return undefined;
  return new AppInfo({
    backendUrl,
    init: server.clientInitResp,
    secureInfo: server.secureInfo,
  });
}

interface PasswordLogin {
  /** What `visitServer` gave. */
  readonly appInfo: AppInfo;
  /** A user name, an e-mail address or a phone number. */
  readonly account: string;
  readonly password: string;
}

/** Signs in and leads to the home. Fails with the server's refusal, or when the user gave up. */
export async function passwordLogin({ appInfo, account, password }: PasswordLogin): Promise<void> {
  const { userLoginPasswordHashAlgorithm, userLoginPasswordHashSalt } = appInfo.init;
  const request = {
    handle: isPhoneNumber(account) ? formatPhoneNumber(account) : account,
    passwordHash: await passwordHash(
      password,
      userLoginPasswordHashAlgorithm,
      userLoginPasswordHashSalt,
    ),
    isAutoLogin: true,
  };
  let answer: dto.UserLoginPasswordConfirmResp | undefined =
    await throwingApiClient.userLoginPasswordConfirm(request);
  if (answer.needTwoFactorAuth) {
    answer = await passTwoFactor(
      (userTwoFactorAuthVerify) =>
        throwingApiClient.userLoginPasswordConfirm({ ...request, userTwoFactorAuthVerify }),
      answer.twoFactorAuthPrecheck,
    );
    await delayMs(200); // that page is still leaving
  }
  if (!answer || !dto.isSet(answer, "userAuthInfo")) throw new Error("nobody was signed in");
  await signInFinish({
    backendUrl: appInfo.backendUrl,
    userAuthInfo: answer.userAuthInfo,
    lastPasswordLoginAccount: account,
  });
}

/** Whoever signs in has agreed to the legal texts of today. */
async function signInFinish(login: ChangesOf<LoginInfo>): Promise<void> {
  const isKept = await changeLoginInfo((info) =>
    info.with({
      splashLegalAgreement: true,
      legalTermsVersion: legalVersion,
      legalPrivacyVersion: legalVersion,
      ...login,
    }),
  );
  if (!isKept) throw new Error("the device can't keep the login");
  emit(new ClientInitAction());
  nav.replaceAll("/home");
}
