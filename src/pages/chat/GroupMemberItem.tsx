/*
 * Draws a row for one user from what the store holds, and asks for the user's data after drawing.
 * `memberVm` brings user and chat together, so the row changes by itself when either arrives.
 * Until there is a name, a waiting row stands in; the request goes out all the same, because the
 * effect comes before that return.
 */
import { type ReactNode, useEffect } from "react";
import { UserFetchAction } from "~/actions/records";
import { AvatarImage } from "~/common/AvatarImage";
import { HighlightTextView } from "~/common/HighlightTextView";
import { scaledFontSize } from "~/common/scale";
import { useUserCard } from "~/common/UserCardTap";
import { useStoreSelector } from "~/common/useStoreSelector";
import type * as dto from "~/dto";
import { isGroupChat } from "~/store/entries/chat_predicates";
import { shownUserName } from "~/store/entries/display_name";
import { getChat, getUser } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { emit } from "~/store/store";
import { AwaitedRow } from "~/widgets/AwaitedView";
import { UserTagBadgesSelector } from "~/widgets/lm_tag_badges/UserTagBadgesSelector";
import { NameLines } from "~/widgets/NameLines";
import { TapRow } from "~/widgets/TapRow";

interface GroupMemberItemProps {
  readonly chatId: string;
  readonly userId: string;
  /** The name, with what was searched for marked. */
  readonly highlight?: dto.HighlightText;
  /** Takes the place of what they say of themselves. */
  readonly detail?: ReactNode;
  /** Stands at the end of the row. */
  readonly children?: ReactNode;
  readonly buttons?: ReactNode;
}

/** A member of the chat, who is asked for once the row is drawn. A tap opens their card. */
export function GroupMemberItem(props: GroupMemberItemProps) {
  const { chatId, userId, highlight, detail, children, buttons } = props;
  const member = useStoreSelector((state) => memberVm(state, chatId, userId), [chatId, userId]);
  const openCard = useUserCard(userId, chatId);
  const isInGroup = member?.isInGroup ?? false;
  useEffect(() => {
    // The chat is named in the request only if it is a group. When a chat not yet in the store
    // turns out to be one, `isInGroup` changes and the effect asks again, this time with the chat.
    const chatIdsByUser = new Map(isInGroup ? [[userId, [chatId]]] : []);
    emit(new UserFetchAction({ userIds: [userId], chatIdsByUser }));
  }, [userId, chatId, isInGroup]);

  // Keep this below the hooks, which must run in the same order on each render.
  if (!member?.name) return <AwaitedRow />;
  // A highlight without positions is passed over for the plain name. A given `detail` hides the
  // intro, even if it is an empty string, as `??` gives way to null and undefined alone.
  const { name, userBase } = member;
  return (
    <TapRow onTap={openCard} buttons={buttons}>
      <AvatarImage whose="user" image={userBase?.userAvatar} size={scaledFontSize(48)} radius={4} />
      <NameLines
        name={highlight?.positionList.length ? <HighlightTextView highlight={highlight} /> : name}
        badges={<UserTagBadgesSelector userId={userId} chatId={isInGroup ? chatId : undefined} />}
        detail={detail ?? userBase?.userIntro.introText}
      />
      {children}
    </TapRow>
  );
}

/**
 * Returns an object even if neither chat nor user is found, so a missing name is what tells the
 * row to wait.
 */
function memberVm(state: VamuxContext, chatId: string, userId: string) {
  const chat = getChat(state, chatId);
  const user = getUser(state, userId);
  return {
    name: shownUserName(user, chat),
    userBase: user?.userBase,
    isInGroup: isGroupChat(chat),
  };
}
