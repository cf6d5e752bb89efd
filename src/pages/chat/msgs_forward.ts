import { translator } from "~/base/text";
import { showInfoToast } from "~/base/toast";
import { type ForwardOptions, msgsForwarded } from "~/store/messages/msg_forward";
import { currentState } from "~/store/store";
import { sendToChosen } from "~/widgets/lm_message_confirm_dialog/send_to_chosen";

const t = translator("pages.chat.widgets.chat_footer_select");

/** Lets the member choose who else gets these messages, and sends them. True once all have got them. */
export async function msgsForward(
  msgIds: readonly string[],
  options: ForwardOptions = {},
): Promise<boolean> {
  const msgs = () => {
    const found = msgsForwarded(currentState(), msgIds, options);
    if (!found) tellRefused(options);
    return found;
  };
  if (!msgs()) return false;
  return sendToChosen({
    title: t("forward.title", "转发消息"),
    preview: { msgIds, ...options },
    msgs, // once more: they may be recalled while one chooses
    sentText: t("merge_forward_msg_send.success", "转发成功"),
    failedText: t("merge_forward_msg_send.fail", "转发失败"),
  });
}

function tellRefused({ isMerge }: ForwardOptions): void {
  showInfoToast(
    isMerge
      ? t("can_not_merge_forward", "选择的消息中含有不可合并转发的消息，如云盘分享、已撤回消息等")
      : t("can_not_forward", "选择的消息中含有不可逐条转发的消息，如语音、已撤回消息等"),
  );
}
