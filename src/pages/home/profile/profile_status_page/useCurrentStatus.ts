/*
 * Joins the member's current status from two places in the store and drops it when its end passes.
 * The settings know which status was chosen and for how long, the user entry knows its end,
 * picture and text.
 */
import { useDeadlineRefresh } from "~/common/useDeadlineRefresh";
import { useStoreSelector } from "~/common/useStoreSelector";
import { getUser } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";

/** What I say I am doing now; nothing once its time is over. */
export function useCurrentStatus() {
  const status = useStoreSelector(currentStatus);
  const isOn = useDeadlineRefresh(status?.endAt);
  return isOn ? status : undefined;
}

function currentStatus(state: VamuxContext) {
  const { userCurrentStatus } = state.profile.userSetting ?? {};
  const { userStatus } = getUser(state, state.profile.userId)?.userBase ?? {};
  // The user entry decides whether there is a status at all; without settings the id and duration
  // are just undefined.
  return (
    userStatus && {
      statusId: userCurrentStatus?.statusId,
      duration: userCurrentStatus?.duration,
      endAt: userStatus.statusEndAt,
      emojiId: userStatus.statusEmojiId,
      text: userStatus.statusText,
      textI18n: userStatus.statusTextI18n,
    }
  );
}
