import { AvatarImage } from "~/common/AvatarImage";
import { UserCardTap } from "~/common/UserCardTap";
import { useStoreSelector } from "~/common/useStoreSelector";
import { shownUserName, userBaseLocalizedName } from "~/store/entries/display_name";
import { getChat, getUser } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import styles from "./member_tiles.module.css";

interface MemberTileProps {
  readonly chatId: string;
  readonly userId: string;
  /** By the name that everybody knows, not by what I or the group call them. */
  readonly byOwnName?: boolean;
}

/** A member of a chat as a picture with a name, whose record is in the store. A tap opens their card. */
export function MemberTile({ chatId, userId, byOwnName = false }: MemberTileProps) {
  const member = useStoreSelector((state) => memberVm(state, chatId, userId), [chatId, userId]);
  return (
    <UserCardTap userId={userId} chatId={chatId}>
      <span className={styles.tile}>
        <AvatarImage
          whose="user"
          image={member?.avatar}
          size="var(--member-size)"
          radius={4}
          fit="cover"
        />
        <span className={styles.name}>{byOwnName ? member?.ownName : member?.name}</span>
      </span>
    </UserCardTap>
  );
}

function memberVm(state: VamuxContext, chatId: string, userId: string) {
  const user = getUser(state, userId);
  return {
    name: shownUserName(user, getChat(state, chatId)),
    ownName: userBaseLocalizedName(user?.userBase),
    avatar: user?.userBase?.userAvatar,
  };
}
