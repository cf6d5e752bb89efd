/*
 * Chooses the badges for a chat. `chatBadges` reduces the store's state to either facts about a
 * group or the peer's `userBase`, and the component draws whichever it finds, or nothing.
 */
import { useStoreSelector } from "~/common/useStoreSelector";
import * as dto from "~/dto";
import { isGroupChat, isGroupDisbanded, isPrivateChat } from "~/store/entries/chat_predicates";
import { getChat, privateChatPeer } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { LmCommonGroupTagBadges } from "./LmCommonGroupTagBadges";
import { LmCommonUserTagBadges } from "./LmCommonUserTagBadges";

/** The badges of a group, or of whom I talk to in a private chat. */
export function ChatTagBadges({ chatId }: { chatId: string }) {
  const facts = useStoreSelector((state) => chatBadges(state, chatId), [chatId]);
  if (facts?.group) return <LmCommonGroupTagBadges {...facts.group} />;
  if (facts?.peer) return <LmCommonUserTagBadges userBase={facts.peer} />;
  return null;
}

function chatBadges(state: VamuxContext, chatId: string) {
  const chat = getChat(state, chatId);
  // The peer may be unknown; then `peer` is undefined and no badge is drawn.
  if (isPrivateChat(chat)) return { peer: privateChatPeer(state, chat)?.userBase };
  // An unknown chat, or one without `chatBase`, ends here, so the group facts below can rely on
  // it.
  if (!chat?.chatBase || !isGroupChat(chat)) return {};
  // `notInside` holds without a `chatUserBase`, or once `isRemoved` is set to anything at all.
  const group = {
    isDepartment: chat.chatBase.chatType === dto.ChatType.DEPARTMENT,
    isPublic: chat.chatBase.groupBase.groupIsPublic,
    notInside: !chat.chatUserBase || chat.group?.isRemoved !== undefined,
    isDisbanded: isGroupDisbanded(chat),
  };
  return { group };
}
