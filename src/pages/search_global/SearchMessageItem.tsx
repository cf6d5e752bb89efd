/*
 * Shows one found message as a row, with the name and avatar of its chat and the name of its
 * sender. The search result brings the message and the chat's id; the rest is read from the store.
 * Until the store has the chat with its base data, a waiting row stands in its place.
 */
import { LiveTimeText } from "~/common/LiveTimeText";
import { useStoreSelector } from "~/common/useStoreSelector";
import type * as dto from "~/dto";
import { isGroupChat } from "~/store/entries/chat_predicates";
import { chatAvatar, chatDisplayName, shownUserName } from "~/store/entries/display_name";
import { getChat, getUser } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { AwaitedRow } from "~/widgets/AwaitedView";
import { FoundMsgRow } from "~/widgets/found_msg/FoundMsgRow";
import { ChatTagBadges } from "~/widgets/lm_tag_badges/ChatTagBadges";

interface SearchMessageItemProps {
  readonly found: dto.MsgSearchResp_Result;
  readonly onTap: () => void;
}

/** A message that was found, under the name of its chat. */
export function SearchMessageItem({ found, onTap }: SearchMessageItemProps) {
  const { chatId, msg } = found;
  const { senderId, msgCreatedAt } = msg.msgBase;
  // The selector reads both ids, so both stand in its dependency list; a row that gets another
  // result must look up the other chat and sender.
  const place = useStoreSelector((state) => placeOf(state, chatId, senderId), [chatId, senderId]);
  if (!place) return <AwaitedRow />;
  return (
    <FoundMsgRow
      found={found}
      {...place}
      badges={<ChatTagBadges chatId={chatId} />}
      time={<LiveTimeText timestamp={msgCreatedAt} />}
      onTap={onTap}
    />
  );
}

/** Nothing until the chat is there. */
function placeOf(state: VamuxContext, chatId: string, senderId: string) {
  const chat = getChat(state, chatId);
  // A chat entry without its base data counts as not there yet, the same as no entry.
  if (!chat?.chatBase) return undefined;
  // These fields are spread into the row as they are, so their names must match its props. The
  // sender's name is worked out with the chat at hand, since the chat is passed along with the
  // user.
  return {
    name: chatDisplayName(state, chat),
    whose: isGroupChat(chat) ? ("group" as const) : ("user" as const),
    avatar: chatAvatar(state, chat),
    senderName: shownUserName(getUser(state, senderId), chat),
  };
}
