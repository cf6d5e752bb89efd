/*
 * Checks that forwarding a favourite that holds a merged chat history refers to the original
 * message. The copy to be drawn has the id "favorite_favorite", so favoriteForwarded must put
 * "history" back before it forwards, or formerForwardMsgId would be wrong.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { VamuxContext } from "~/store/records";
import { favoriteForwarded } from "./favorite";

test("a chat history that I keep goes on by the message that brought it, which the server lets me read", () => {
  const favorite = dto.make(dto.UserFavoriteSchema, {
    userFavoriteId: "favorite",
    userFavoriteBase: {
      msg: {
        msgId: "history",
        msgType: dto.MsgType.MERGE_FORWARD,
        msgContent: {
          body: {
            case: "mergeForward",
            value: { chatId: "not mine", forwardMsgList: [{ msgId: "a" }] },
          },
        },
      },
    },
  });
  expect(favoriteForwarded(new VamuxContext(), favorite)?.msgContent.body.value).toMatchObject({
    formerForwardMsgId: "history",
  });
});
