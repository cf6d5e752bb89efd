/*
 * Draws a member's avatar and name inside a `UserCardTap`. `memberVm` picks both out of the store
 * by id, and nothing here loads a user who is not there.
 */
import { AvatarImage } from "~/common/AvatarImage";
import { UserCardTap } from "~/common/UserCardTap";
import { useStoreSelector } from "~/common/useStoreSelector";
import { userDisplayName } from "~/store/entries/display_name";
import { getChat, getUser } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import styles from "./GroupMemberTile.module.css";

interface GroupMemberTileProps {
  readonly chatId: string;
  readonly userId: string;
}

/** A member of the chat as a picture with a name, whose record is in the store. A tap opens their card. */
export function GroupMemberTile({ chatId, userId }: GroupMemberTileProps) {
  // Both ids are dependencies, since the name is worked out from the user and the chat together.
  const member = useStoreSelector((state) => memberVm(state, chatId, userId), [chatId, userId]);
  return (
    <UserCardTap userId={userId} chatId={chatId}>
      <span className={styles.tile}>
        <AvatarImage image={member?.avatar} size="var(--member-size)" radius={4} fit="cover" />
        <span className={styles.name}>{member?.name}</span>
      </span>
    </UserCardTap>
  );
}

/**
 * The chat goes into the name because a member can be called differently from group to group. The
 * avatar comes from the user alone and is undefined when the user is not in the store.
 */
function memberVm(state: VamuxContext, chatId: string, userId: string) {
  const user = getUser(state, userId);
  return {
    name: userDisplayName(user, getChat(state, chatId)),
    avatar: user?.userBase?.userAvatar,
  };
}
