import * as dto from "~/dto";
import { type ForwardedMsg, msgForwarded } from "~/store/messages/msg_forward";
import { UiMsg, type VamuxContext } from "~/store/records";

/** The message that it keeps, to be drawn like any other. It isn't the one in the chat, which may change. */
export function favoriteMsg({ userFavoriteId, userFavoriteBase }: dto.UserFavorite): UiMsg {
  const { msgType, msgCreatedAt, chatId, msgContent } = userFavoriteBase.msg;
  return new UiMsg({
    msgId: `favorite_${userFavoriteId}`,
    msgBase: dto.make(dto.MsgBaseSchema, { msgType, msgCreatedAt, chatId }),
    msgContent,
  });
}

/** What others get when it is sent on to them, as if from its chat, where the server knows it by its own id. */
export function favoriteForwarded(
  state: VamuxContext,
  favorite: dto.UserFavorite,
): ForwardedMsg | undefined {
  const { msgId } = favorite.userFavoriteBase.msg;
  return msgForwarded(state, favoriteMsg(favorite).with({ msgId }));
}
