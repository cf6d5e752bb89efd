import type { MsgToSend } from "~/actions/messages/msg_send";
import type { ChatSelectorItem } from "~/widgets/item_cell/item";
import { showAppDialog } from "~/widgets/lm_dialog/app_dialog";
import { ForwardConfirmDialog } from "./ForwardConfirmDialog";

/** What the chosen are about to get, for a last look. */
export type SendPreview =
  /** A message that isn't in the store yet. */
  | { readonly msg: MsgToSend }
  /** Messages of the store, one by one or merged into one. */
  | { readonly msgIds: readonly string[]; readonly isMerge?: boolean };

export interface SendConfirmDecision {
  readonly confirmed: boolean;
  /** What the member wants to say with it, which may be nothing. */
  readonly note: string;
}

interface ConfirmSendOptions {
  readonly chats: readonly ChatSelectorItem[];
  /** "转发给:" unless told otherwise. */
  readonly title?: string;
  readonly preview?: SendPreview;
  /** What was written before, when the same is confirmed again. */
  readonly note?: string;
}

/** Shows once more what goes to whom, and takes a note that follows it. */
export async function confirmSendDialog({
  note = "",
  ...options
}: ConfirmSendOptions): Promise<SendConfirmDecision> {
  let written = note;
  const onNote = (text: string) => {
    written = text;
  };
  const confirmed = await showAppDialog<boolean>((close) => (
    <ForwardConfirmDialog {...options} initialNote={note} onNote={onNote} onAnswer={close} />
  ));
  return { confirmed: confirmed === true, note: written };
}
