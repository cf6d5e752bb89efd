import {
  isChatWithMyself,
  isGroupChat,
  isGroupShowAlias,
  isPrivateChat,
} from "~/store/entries/chat_predicates";
import { shownUserName } from "~/store/entries/display_name";
import { getChat, getMsg, getUser } from "~/store/entries/lookup";
import { isMsgSentByMe } from "~/store/entries/msg_predicates";
import { getSettings } from "~/store/me/settings";
import type { VamuxContext } from "~/store/records";

export type MessageRowVm = NonNullable<ReturnType<typeof messageRowVm>>;

/** All that a row shows besides what the message itself says. */
export function messageRowVm(state: VamuxContext, chatId: string, msgId: string) {
  const msg = getMsg(state, msgId);
  if (!msg) return undefined;
  const chat = getChat(state, chatId);
  const sender = getUser(state, msg.msgBase?.senderId);
  const isSentByMe = isMsgSentByMe(state, msg);
  const isGroup = isGroupChat(chat);
  return {
    msg,
    isSentByMe,
    profileId: state.profile.userId,
    /** It stands on the right. */
    isMirrored: isSentByMe && getSettings(state).messageAlignRight,
    sender: sender?.userBase,
    isSenderAwaited: !sender?.userBase && !sender?.isMissing,
    senderName: shownUserName(sender, chat),
    /** Else it is only told to those who can't see the avatar. */
    isNameShown: isGroup && isGroupShowAlias(chat),
    isGroup,
    isPrivate: isPrivateChat(chat),
    isChatWithMyself: isChatWithMyself(state, chat),
  };
}
