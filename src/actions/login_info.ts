/** Keeps on this device who is signed in, for the next start and until the server has answered. */
import { changeLoginInfo } from "../api/login_info";
import { getDepartment, getOrg, getUser } from "../store/lookup";
import type { VamuxContext } from "../store/records";
import { Selection, subscribe } from "../store/selection";
import { onStoreReset } from "../store/store";

/** Writes whenever the member's credentials or names change in the state. No view asks for it. */
export function loginInfoKeep(): void {
  const member = new Selection(signedInMember);
  onStoreReset(subscribe(member, () => void loginInfoUpdate(member.read())));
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

/** What isn't known yet keeps its value. */
async function loginInfoUpdate(member: Member | undefined): Promise<void> {
  if (!member?.userAuthInfo.userAuthToken) return;
  const { userAuthInfo, userBase, departmentBase, orgBase } = member;
  await changeLoginInfo((info) =>
    info.with({
      userAuthInfo,
      ...(userBase && { userName: userBase.userName, userNameI18n: userBase.userNameI18n }),
      ...(departmentBase && {
        departmentFullName: departmentBase.departmentFullName,
        departmentFullNameI18n: departmentBase.departmentFullNameI18n,
      }),
      ...(orgBase && { orgName: orgBase.orgName, orgNameI18n: orgBase.orgNameI18n }),
    }),
  );
}
