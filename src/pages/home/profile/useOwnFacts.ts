/*
 * Gathers the member's own names from the store, filling gaps from the copy kept on the device.
 * Pages can thus show something before the user entry has arrived, and get empty strings rather
 * than undefined for names known to neither.
 */
import { useKeptMember } from "~/common/useKeptMember";
import { useStoreSelector } from "~/common/useStoreSelector";
import {
  departmentDisplayName,
  userBaseLocalizedName,
  userDisplayName,
} from "~/store/entries/display_name";
import { getOrg, getUser, getUserDepartment } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";

/** Who I am; until the server has told, as the device remembers it. */
export function useOwnFacts() {
  const me = useStoreSelector(ownFacts);
  // The flag is true while the store has no userBase. Below, || rather than ?? lets an empty name
  // fall back too.
  const kept = useKeptMember(me?.userBase === undefined);
  return {
    userBase: me?.userBase,
    name: me?.name || kept?.name || "",
    orgName: me?.orgName || kept?.orgName || "",
    departmentName: me?.departmentName || kept?.departmentName || "",
    avatarUrl: kept?.avatarUrl,
  };
}

function ownFacts(state: VamuxContext) {
  const user = getUser(state, state.profile.userId);
  const { departmentBase } = getUserDepartment(state, user) ?? {};
  return {
    userBase: user?.userBase,
    name: userDisplayName(user),
    orgName: userBaseLocalizedName(getOrg(state, user?.userBase?.orgId)?.orgBase),
    departmentName: departmentDisplayName(departmentBase, { full: true }),
  };
}
