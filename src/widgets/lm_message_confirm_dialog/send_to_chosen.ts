import { type Delivery, MsgFanOut } from "~/actions/messages/msg_fan_out";
import type { MsgToSend } from "~/actions/messages/msg_send";
import { translator } from "~/base/text";
import { showErrorToast, showSuccessToast } from "~/base/toast";
import { chatSelect, recipientOptions } from "~/widgets/lm_chat_selector/chat_select";
import { confirmSendDialog, type SendPreview } from "./confirm_send_dialog";

type MsgsToSend = readonly MsgToSend[] | undefined;

interface SendToChosenOptions {
  readonly title: string;
  /** Of the dialog that asks before it goes out: "转发给:" unless told otherwise. */
  readonly confirmTitle?: string;
  readonly maxCount?: number;
  readonly preview?: SendPreview | Promise<SendPreview | undefined>;
  /**
   * What they get, asked for each time the member has confirmed. Nothing when it can't be sent any more:
   * whoever gives nothing says why.
   */
  readonly msgs: () => MsgsToSend | Promise<MsgsToSend>;
  /** The member can go on only once files have arrived too. */
  readonly awaitsFiles?: boolean;
  /** "转发成功", once all have got it. */
  readonly sentText: string;
  readonly failedText: string;
}

const t = translator("widgets.lm_message_confirm_dialog");

/**
 * Lets the member choose chats and people, and sends them the same. Whom it hasn't reached stays chosen for
 * another try. True once all have got it, false when the member left before.
 */
export async function sendToChosen(options: SendToChosenOptions): Promise<boolean> {
  const { title, confirmTitle, maxCount, preview, awaitsFiles, sentText, failedText } = options;
  let fanOut: MsgFanOut | undefined;
  let note = "";
  const chosen = await chatSelect({
    ...recipientOptions(),
    title,
    maxCount,
    onConfirm: async (chats) => {
      const decision = await confirmSendDialog({
        chats,
        title: confirmTitle,
        preview: await preview,
        note,
      });
      note = decision.note;
      if (!decision.confirmed) return chats;
      const msgs = await options.msgs();
      if (!msgs) return chats;
      const lateFailureTell = () => showErrorToast(failedText);
      fanOut ??= new MsgFanOut(msgs, awaitsFiles ? undefined : lateFailureTell);

      const targets = chats.map(({ type, id }) => ({ target: id, targetIsUser: type === "USER" }));
      const deliveries = await fanOut.send(targets, note);
      deliveriesTell(deliveries, { sentText, failedText });
      return chats.filter((_, index) => !deliveries[index]?.ok);
    },
  });
  return chosen !== undefined;
}

/** Says what came of it, once for all. */
export function deliveriesTell(
  deliveries: readonly Delivery[],
  { sentText, failedText }: Pick<SendToChosenOptions, "sentText" | "failedText">,
): void {
  const failure = deliveries.find(({ ok, isNoteLost }) => !ok && !isNoteLost);
  if (failure) showErrorToast(failure.reason ?? failedText);
  else if (deliveries.some(({ isNoteLost }) => isNoteLost)) {
    showErrorToast(t("merge_forward_msg_send_text.fail", "留言失败"));
  } else showSuccessToast(sentText);
}
