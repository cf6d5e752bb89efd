import { row } from "~/gallery/arrange";
import { UserTagBadgesSelector } from "./UserTagBadgesSelector";

/** An admin in the group and outside of it, and what is known of a stranger. */
export const piece = row(
  <UserTagBadgesSelector userId="max" chatId="talk" />,
  <UserTagBadgesSelector userId="max" />,
  <UserTagBadgesSelector userId="unknown" chatId="talk" isFileOwner />,
);
