/** Keeps on this device who is signed in, for the next start and until the server has answered. */
import { base64Encode } from "@bufbuild/protobuf/wire";
import { changeLoginInfo, LoginInfo } from "~/api/login_info";
import { logInfo } from "~/base/log";
import type { ChangesOf } from "~/base/record";
import type * as dto from "~/dto";
import { getDepartment, getOrg, getUser } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { sessionEffect } from "~/store/store_effect";
import { downloadToTempFile } from "~/transfer";

/** Writes whenever the member's credentials or names change in the state. No view asks for it. */
export function loginInfoKeep(): void {
  sessionEffect(signedInMember, (member) => {
    if (member?.userAuthInfo.userAuthToken) void loginInfoUpdate(member);
  });
}

/** What helps the next sign-in and belongs to nobody. */
export function withoutMember(info: LoginInfo): LoginInfo {
  return new LoginInfo({
    backendUrl: info.backendUrl,
    lastPasswordLoginAccount: info.lastPasswordLoginAccount,
    lastPhoneCodeLoginAccount: info.lastPhoneCodeLoginAccount,
    legalTermsVersion: info.legalTermsVersion,
    legalPrivacyVersion: info.legalPrivacyVersion,
    splashLegalAgreement: info.splashLegalAgreement,
  });
}

type Member = ReturnType<typeof signedInMember>;

function signedInMember(state: VamuxContext) {
  const userBase = getUser(state, state.profile.userId)?.userBase;
  return {
    userAuthInfo: state.profile.userAuthInfo,
    userBase,
    departmentBase: getDepartment(state, userBase?.departmentId)?.departmentBase,
    orgBase: getOrg(state, userBase?.orgId)?.orgBase,
  };
}

async function loginInfoUpdate({ userAuthInfo, ...bases }: Member): Promise<void> {
  // They may have signed out meanwhile, and they or someone else may have signed in anew.
  const change = (changes: ChangesOf<LoginInfo>) =>
    changeLoginInfo((info) =>
      info.userAuthInfo?.userLoginId === userAuthInfo.userLoginId ? info.with(changes) : info,
    );
  await change({ userAuthInfo, ...namesOf(bases) });

  // Only now: a new token mustn't wait for the picture.
  const userAvatarBase64 = await avatarOf(bases.userBase);
  if (userAvatarBase64) await change({ userAvatarBase64 });
}

/** What isn't known yet keeps its value. */
function namesOf({ userBase, departmentBase, orgBase }: Omit<Member, "userAuthInfo">) {
  const names: ChangesOf<LoginInfo> = {
    ...(userBase && { userName: userBase.userName, userNameI18n: userBase.userNameI18n }),
    ...(departmentBase && {
      departmentFullName: departmentBase.departmentFullName,
      departmentFullNameI18n: departmentBase.departmentFullNameI18n,
    }),
    ...(orgBase && { orgName: orgBase.orgName, orgNameI18n: orgBase.orgNameI18n }),
  };
  return names;
}

async function avatarOf(userBase: dto.UserBase | undefined): Promise<string | undefined> {
  const picture = userBase && (await downloadToTempFile(userBase.userAvatar.image));
  try {
    return picture && base64Encode(new Uint8Array(await picture.file.arrayBuffer()));
  } catch (error) {
    logInfo(`the member's picture isn't kept: ${error}`); // signing out meanwhile has removed it
    return undefined;
  }
}
