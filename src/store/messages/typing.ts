import { serverNowMs } from "~/base/clock";
import { isPrivateChat } from "~/store/entries/chat_predicates";
import { getChat, getMsg, privateChatPeerId } from "~/store/entries/lookup";
import { isMsgSentByMe } from "~/store/entries/msg_predicates";
import type { UiMsgListItem, VamuxContext } from "~/store/records";

const RECENT_MS = 600_000;
const LOOK_BACK = 50;

/** Someone learns that I am typing only while we talk: in private, and when I have just written. */
export function typingNoticeAllowed(state: VamuxContext, chatId: string): boolean {
  const chat = getChat(state, chatId);
  if (!isPrivateChat(chat) || privateChatPeerId(state, chat) === state.profile.userId) return false;
  const since = BigInt(serverNowMs() - RECENT_MS);
  const latest = chat?.msgList?.takeLast(LOOK_BACK).rest(); // one message alone is no talk yet
  const isRecentAndMine = ({ msgId, msgCreatedAt }: UiMsgListItem) =>
    msgCreatedAt >= since && isMsgSentByMe(state, getMsg(state, msgId));
  return latest?.some(isRecentAndMine) ?? false;
}
