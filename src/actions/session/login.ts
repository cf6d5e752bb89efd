/** The way in: a guest meets the server and proves who they are, and their session begins. */
import {
  ApiError,
  AppInfo,
  buildClientInfo,
  buildDeviceInfo,
  defaultApiClient,
  inactiveAccountCode,
  initApi,
  passTwoFactor,
  serverPasswordHash,
  sharedApiContext,
  throwingApiClient,
} from "~/api";
import { changeLoginInfo, type LoginInfo } from "~/api/login_info";
import { delayMs } from "~/base/delay";
import { nav } from "~/base/nav";
import { formatPhoneNumber, isPhoneNumber } from "~/base/phone_number";
import type { ChangesOf } from "~/base/record";
import { legalVersion } from "~/base/website";
import * as dto from "~/dto";
import { emit, type Outcome, perform } from "~/store/store";
import { ClientInitAction } from "./client_init";
import { withoutMember } from "./login_info";
import { type SentCode, VerificationCodeSendAction } from "./verification";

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

/**
 * Signs in to the server that was visited last and leads to the home, or someone who is new there to
 * a password of their own. Fails with the server's refusal, or when the user gave up.
 */
export async function passwordLogin(account: string, password: string): Promise<void> {
  const passwordHash = await serverPasswordHash(password);
  const request = { handle: handleOf(account), passwordHash, isAutoLogin: true };
  let answer: dto.UserLoginPasswordConfirmResp | undefined;
  try {
    answer = await throwingApiClient.userLoginPasswordConfirm(request);
  } catch (error) {
    if (!(error instanceof ApiError) || error.code !== inactiveAccountCode) throw error;
    nav.push("/login/activate", { account, inactivePasswordHash: passwordHash });
    return;
  }
  if (answer.needTwoFactorAuth) {
    answer = await passTwoFactor(
      (userTwoFactorAuthVerify) =>
        throwingApiClient.userLoginPasswordConfirm({ ...request, userTwoFactorAuthVerify }),
      answer.twoFactorAuthPrecheck,
    );
    await delayMs(200); // that page is still leaving
  }
  await signInFinish(answer, { lastPasswordLoginAccount: account });
}

/** Sends a code to the phone, with which its owner can sign in. */
export function loginCodeSend(phone: string, lastId: string): Promise<Outcome<SentCode>> {
  const address = formatPhoneNumber(phone);
  return perform(new VerificationCodeSendAction({ by: "phone", usage: "login", lastId, address }));
}

/** Signs in with such a code and leads to the home. Fails when it isn't right. */
export async function phoneCodeLogin(phone: string, codeId: string, code: string): Promise<void> {
  const answer = await defaultApiClient.userLoginPhoneCodeConfirm({
    phone: formatPhoneNumber(phone),
    phoneCodeId: codeId,
    phoneCode: code,
    isAutoLogin: true,
  });
  await signInFinish(answer, { lastPhoneCodeLoginAccount: phone });
}

/** Gives an account to which nobody has ever signed in a password of the member's own. */
export async function userActivate(
  account: string,
  inactivePasswordHash: string,
  newPassword: string,
): Promise<void> {
  await throwingApiClient.userActivate({
    handle: handleOf(account),
    userInactivePasswordHash: inactivePasswordHash,
    newPasswordHash: await serverPasswordHash(newPassword),
  });
}

function handleOf(account: string): string {
  return isPhoneNumber(account) ? formatPhoneNumber(account) : account;
}

/** Whoever signs in has agreed to the legal texts of today. */
async function signInFinish(
  answer: dto.UserLoginPasswordConfirmResp | dto.UserLoginPhoneCodeConfirmResp | undefined,
  remembered: ChangesOf<LoginInfo>,
): Promise<void> {
  if (!answer || !dto.isSet(answer, "userAuthInfo")) throw new Error("nobody was signed in");
  const { userAuthInfo } = answer;
  const { backendUrl } = sharedApiContext().appInfo;
  // Someone may be signed in, in another window.
  const isKept = await changeLoginInfo((info) =>
    withoutMember(info).with({
      splashLegalAgreement: true,
      legalTermsVersion: legalVersion,
      legalPrivacyVersion: legalVersion,
      backendUrl,
      userAuthInfo,
      ...remembered,
    }),
  );
  if (!isKept) throw new Error("the device can't keep the login");
  emit(new ClientInitAction());
  nav.replaceAll("/home");
}
