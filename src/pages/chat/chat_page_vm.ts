/*
 * Condenses a chat's record into the flags that its page needs, and derives from them whether
 * writing is possible. chatPageVm reads the store alone, while canWrite adds the server's clock.
 * Its answer can therefore change when a ban runs out, without any change in the store.
 */
import { serverNowMs } from "~/base/clock";
import {
  canSendGroupMsg,
  hasNewJoinRequest,
  isChatBanned,
  isPrivateChat,
  peerDisallowsCollaborationToMe,
  peerIsDisallowedByMe,
} from "~/store/entries/chat_predicates";
import { getChat } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { UiMsgSelectMode } from "~/store/records/enums";

export type ChatPageVm = ReturnType<typeof chatPageVm>;

/** What decides whether I can write in a chat. */
export function chatPageVm(state: VamuxContext, chatId: string | undefined) {
  const chat = getChat(state, chatId);
  const membership = chat?.chatUserBase?.groupUserBase;
  const isKnown = chat?.chatBase !== undefined;
  // The presence of the field decides, not its value: anything other than undefined counts as
  // having left.
  const hasQuit = chat?.group?.isRemoved !== undefined;
  return {
    isKnown,
    isPrivate: isPrivateChat(chat),
    /** I am no member any more. */
    hasQuit,
    isChatBanned: isChatBanned(chat),
    canSend: isPrivateChat(chat)
      ? !peerDisallowsCollaborationToMe(state, chat)
      : canSendGroupMsg(chat),
    hasJoinRequest: hasNewJoinRequest(state, chat),
    isPeerSilenced: peerIsDisallowedByMe(state, chat),
    hasSettings: isKnown && !hasQuit && state.uiMessagePage.selectMode === UiMsgSelectMode.None,
    isSelecting: state.uiMessagePage.selectMode === UiMsgSelectMode.Forward,
    isPermanentlyBanned: membership?.isPermanentlyBanned ?? false,
    banExpiresAt: membership?.temporaryBanExpiresAt ?? 0n,
  };
}

/** Whether the chat has a composer now. Else its footer says why not. */
export function canWrite(chat: ChatPageVm): boolean {
  const { isKnown, hasQuit, isChatBanned, canSend, isPermanentlyBanned, banExpiresAt } = chat;
  // A missing expiry was turned into 0n, which no present time is below, so it means no ban. An
  // expiry of 5000n bans at 4000 and no longer at 5000.
  const isBanned = isPermanentlyBanned || banExpiresAt > serverNowMs();
  return isKnown && !hasQuit && !isChatBanned && canSend && !isBanned;
}
