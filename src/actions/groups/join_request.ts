import * as dto from "~/dto";
import { chatUpsert } from "~/store/entries/chat_upsert";
import { getMsg } from "~/store/entries/lookup";
import { msgUpsert } from "~/store/entries/msg_upsert";
import { action } from "~/store/event_bus";
import { registerReducer, updateState } from "~/store/store";

/** I have seen the latest request to join a group, so its notice goes. */
export class MarkJoinRequestReadAction extends action<{ chatId: string; msgId: string }>() {}

export function joinRequestReducersRegister() {
  registerReducer(MarkJoinRequestReadAction, ({ chatId, msgId }) => {
    updateState((state) => {
      const next = chatUpsert(state, chatId, { group: { groupLatestJoinRequestId: msgId } });
      const before = getMsg(next, msgId)?.msgPropRead ?? dto.emptyOf(dto.MsgPropReadSchema);
      const msgPropRead = dto.change(before, { isRead: true });
      return msgUpsert(next, msgId, { msgPropRead }, { overwrite: true });
    });
  });
}
