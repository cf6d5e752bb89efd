import { MsgJumpAction } from "~/actions/messages/msg_paging";
import type * as dto from "~/dto";
import { emit } from "~/store/store";

/** Opens the chat of a message there. */
export function foundMsgOpen({ chatId, msg }: dto.MsgSearchResp_Result): void {
  const { msgId, msgBase } = msg;
  emit(new MsgJumpAction({ chatId, msgId, chatSeqId: msgBase.chatSeqId }));
}
