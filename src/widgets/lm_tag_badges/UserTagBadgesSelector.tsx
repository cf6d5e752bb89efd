import { useStoreSelector } from "~/common/useStoreSelector";
import * as dto from "~/dto";
import { getUser } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { LmCommonUserTagBadges } from "./LmCommonUserTagBadges";

interface UserTagBadgesSelectorProps {
  readonly userId?: string;
  /** Adds the role in this group. */
  readonly chatId?: string;
  readonly isFileOwner?: boolean;
  readonly hideStatus?: boolean;
}

/** The badges of someone by their id, as they change. */
export function UserTagBadgesSelector({ userId, chatId, ...shown }: UserTagBadgesSelectorProps) {
  const user = useStoreSelector(
    (state) => ({
      userBase: getUser(state, userId)?.userBase,
      groupRole: groupRoleOf(state, userId, chatId),
    }),
    [userId, chatId],
  );
  return <LmCommonUserTagBadges {...user} {...shown} />;
}

function groupRoleOf(state: VamuxContext, userId?: string, chatId = "") {
  const membership = getUser(state, userId)?.byChat?.get(chatId)?.chatUserBase;
  // Outside of groups nobody has a role, which would read as an owner's.
  if (!membership || !dto.isSet(membership, "groupUserBase")) return undefined;
  return membership.groupUserBase.groupRole;
}
