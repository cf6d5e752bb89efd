/*
 * Draws the dialog that `confirmSendDialog` opens: recipients, an optional preview and a note,
 * inside `MessageConfirmFrame`. The answer carries only yes or no, so the note travels separately,
 * through `onNote`.
 */
import { useState } from "react";
import { useTranslation } from "~/common/useTranslation";
import { FilledField } from "~/widgets/field/FilledField";
import type { ChatSelectorItem } from "~/widgets/item_cell/item";
import type { SendPreview } from "./confirm_send_dialog";
import { MessageConfirmFrame } from "./MessageConfirmFrame";
import { SendPreviewView } from "./SendPreviewView";

interface ForwardConfirmDialogProps {
  readonly chats: readonly ChatSelectorItem[];
  readonly title?: string;
  readonly preview?: SendPreview;
  /**
   * Read once, when the dialog appears; later edits live in the state below.
   */
  readonly initialNote: string;
  readonly onNote: (note: string) => void;
  readonly onAnswer: (confirmed: boolean) => void;
}

/** Who gets it, what it is, and a field for a note. */
export function ForwardConfirmDialog(props: ForwardConfirmDialogProps) {
  const { chats, title, preview, initialNote, onNote, onAnswer } = props;
  const { t } = useTranslation("widgets.lm_dialog.lm_message_confirm_dialog");
  const [note, setNote] = useState(initialNote);
  // Each edit goes two ways: into the state, so that the field shows it, and to the caller, which
  // would otherwise return the old note. That also holds for a cancelled dialog, whose note is
  // kept for another try.
  const write = (text: string) => {
    setNote(text);
    onNote(text);
  };
  return (
    <MessageConfirmFrame
      title={title ?? t("forward_to", "转发给:")}
      chats={chats}
      onAnswer={onAnswer}
    >
      {preview && <SendPreviewView preview={preview} />}
      <FilledField value={note} placeholder={t("message", "留言")} onChanged={write} />
    </MessageConfirmFrame>
  );
}
