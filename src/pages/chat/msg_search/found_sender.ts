/*
 * Reads a sender's name and avatar from the store, together with the chat, since the name depends
 * on both.
 */
import { useStoreSelector } from "~/common/useStoreSelector";
import type * as dto from "~/dto";
import { shownUserName } from "~/store/entries/display_name";
import { getChat, getUser } from "~/store/entries/lookup";

/** Who wrote a message, as they are called in its chat. */
export function useFoundSender({ chatId, msg }: dto.MsgSearchResp_Result) {
  const { senderId } = msg.msgBase;
  return useStoreSelector(
    (state) => {
      // May be absent, which leaves the avatar undefined; the name is then up to shownUserName.
      const user = getUser(state, senderId);
      return {
        name: shownUserName(user, getChat(state, chatId)),
        avatar: user?.userBase?.userAvatar,
      };
    },
    [chatId, senderId],
  );
}
