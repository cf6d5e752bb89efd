import { plainName } from "~/base/plain_name";
import { shownUserName, userDisplayName } from "~/store/entries/display_name";
import { getChat, getUser } from "~/store/entries/lookup";
import { useStoreSelector } from "./useStoreSelector";

interface UserNameTextProps {
  readonly userId: string;
  /** People may go by another name there. */
  readonly chatId?: string;
  /** Stands until the store knows them. */
  readonly fallback?: string;
}

/** What someone is called, as it changes. */
export function UserNameText({ userId, chatId, fallback = "" }: UserNameTextProps) {
  return useStoreSelector(
    (state) => {
      const [user, chat] = [getUser(state, userId), getChat(state, chatId)];
      return userDisplayName(user, chat) || plainName(fallback) || shownUserName(user, chat);
    },
    [userId, chatId, fallback],
  );
}
