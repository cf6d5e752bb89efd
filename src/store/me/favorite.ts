import * as dto from "~/dto";
import { UiMsg } from "~/store/records";

/** The message that it keeps, to be drawn like any other. It isn't the one in the chat, which may change. */
export function favoriteMsg({ userFavoriteId, userFavoriteBase }: dto.UserFavorite): UiMsg {
  const { msgType, msgCreatedAt, chatId, msgContent } = userFavoriteBase.msg;
  return new UiMsg({
    msgId: `favorite_${userFavoriteId}`,
    msgBase: dto.make(dto.MsgBaseSchema, { msgType, msgCreatedAt, chatId }),
    msgContent,
  });
}
