import { useEffect } from "react";
import { UserFetchAction } from "~/actions/records";
import { useStoreSelector } from "~/common/useStoreSelector";
import { shownUserName } from "~/store/entries/display_name";
import { getUser } from "~/store/entries/lookup";
import { emit } from "~/store/store";

/** Whom I call, or who calls me. The name is empty until it is known. */
export function useCallPartner(userId: string) {
  useEffect(() => emit(new UserFetchAction({ userIds: [userId] })), [userId]);
  const partner = useStoreSelector(
    (state) => {
      const user = getUser(state, userId);
      return { name: shownUserName(user), avatar: user?.userBase?.userAvatar };
    },
    [userId],
  );
  return partner ?? { name: "", avatar: undefined };
}
