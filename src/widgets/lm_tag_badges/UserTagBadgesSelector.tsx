import { useStoreSelector } from "~/common/useStoreSelector";
import { groupRoleOf } from "~/store/entries/chat_predicates";
import { getUser } from "~/store/entries/lookup";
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
