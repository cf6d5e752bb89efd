import { userDisplayName } from "~/store/entries/display_name";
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
  const name = useStoreSelector(
    (state) => userDisplayName(getUser(state, userId), getChat(state, chatId)),
    [userId, chatId],
  );
  return name || fallback;
}
