import { type Delivery, MsgFanOut } from "~/actions/messages/msg_fan_out";
import type { MsgToSend } from "~/actions/messages/msg_send";
import { logError } from "~/base/log";
import { refusalOf } from "~/base/refusal";
import { translator } from "~/base/text";
import { showErrorToast, showSuccessToast } from "~/base/toast";
import type { ChatSelectorItem } from "~/widgets/item_cell/item";
import {
  type ChatSelectorOptions,
  chatSelect,
  recipientOptions,
} from "~/widgets/lm_chat_selector/chat_select";
import { confirmSendDialog, type SendPreview } from "./confirm_send_dialog";

type MsgsToSend = readonly MsgToSend[] | undefined;

interface OutcomeTexts {
  /** "转发成功", once all have got it. */
  readonly sentText: string;
  readonly failedText: string;
}

interface SendToChosenOptions extends OutcomeTexts {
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
}

/** What follows from a choice. */
interface Sending {
  readonly chats: readonly ChatSelectorItem[];
  readonly title?: string;
  readonly preview?: SendPreview;
  /**
   * Asked for each time the member has confirmed. Another try is the same once more, so that nobody gets
   * anything twice. Nothing when it can't be sent: whoever gives nothing says why.
   */
  readonly fanOut: () => Promise<MsgFanOut | undefined>;
}

const t = translator("widgets.lm_message_confirm_dialog");

/**
 * Lets the member choose chats and people, and sends them the same. Whom it hasn't reached stays chosen for
 * another try. True once all have got it, also when the member has left meanwhile.
 */
export function sendToChosen(options: SendToChosenOptions): Promise<boolean> {
  const { title, confirmTitle, maxCount, preview, msgs, awaitsFiles, ...texts } = options;
  const onLateFailure = awaitsFiles ? undefined : () => showErrorToast(texts.failedText);
  let known: MsgFanOut | undefined;
  const fanOut = async () => {
    const wanted = await msgs();
    if (wanted) known ??= new MsgFanOut(wanted, onLateFailure);
    return wanted && known;
  };
  return sendOnceChosen(
    { ...recipientOptions(), title, maxCount },
    async (chats) => ({ chats, title: confirmTitle, preview: await preview, fanOut }),
    texts,
  );
}

/** The same for whatever else is chosen: `sendingOf` says what that sends to whom. */
export async function sendOnceChosen(
  selector: ChatSelectorOptions,
  sendingOf: (chosen: readonly ChatSelectorItem[]) => Promise<Sending>,
  texts: OutcomeTexts,
): Promise<boolean> {
  let note = "";
  const send = async (chosen: readonly ChatSelectorItem[]) => {
    const { fanOut, ...question } = await sendingOf(chosen);
    const decision = await confirmSendDialog({ ...question, note });
    note = decision.note;
    const sent = decision.confirmed && (await fanOut());
    if (!sent) return chosen;
    const targets = question.chats.map(({ type, id }) => ({
      target: id,
      targetIsUser: type === "USER",
    }));
    const deliveries = await sent.send(targets, note);
    deliveriesTell(deliveries, texts);
    return chosen.filter((_, index) => !deliveries[index]?.ok);
  };
  let left: Promise<readonly ChatSelectorItem[]> | undefined;
  await chatSelect({
    ...selector,
    onConfirm: (chosen) => {
      left = send(chosen).catch((error) => {
        showErrorToast(refusalOf(error) ?? texts.failedText);
        logError("nothing could be sent", error);
        return chosen;
      });
      return left;
    },
  });
  return (await left)?.length === 0;
}

/** Says what came of it, once for all. */
function deliveriesTell(
  deliveries: readonly Delivery[],
  { sentText, failedText }: OutcomeTexts,
): void {
  const failure = deliveries.find(({ ok, isNoteLost }) => !ok && !isNoteLost);
  if (failure) showErrorToast(failure.reason ?? failedText);
  else if (deliveries.some(({ isNoteLost }) => isNoteLost)) {
    showErrorToast(t("merge_forward_msg_send_text.fail", "留言失败"));
  } else showSuccessToast(sentText);
}
