import { useState } from "react";
import { useTranslation } from "~/common/useTranslation";
import { FilledField } from "~/widgets/field/FilledField";
import type { ChatSelectorItem } from "~/widgets/lm_chat_selector/chat_select";
import type { SendConfirmDecision, SendPreview } from "./confirm_send_dialog";
import { MessageConfirmFrame } from "./MessageConfirmFrame";
import { SendPreviewView } from "./SendPreviewView";

interface ForwardConfirmDialogProps {
  readonly chats: readonly ChatSelectorItem[];
  readonly title?: string;
  readonly preview?: SendPreview;
  readonly initialNote: string;
  readonly onDecision: (decision: SendConfirmDecision) => void;
}

/** Who gets it, what it is, and a field for a note. */
export function ForwardConfirmDialog(props: ForwardConfirmDialogProps) {
  const { chats, title, preview, initialNote, onDecision } = props;
  const { t } = useTranslation("widgets.lm_dialog.lm_message_confirm_dialog");
  const [note, setNote] = useState(initialNote);
  return (
    <MessageConfirmFrame
      title={title ?? t("forward_to", "转发给:")}
      chats={chats}
      onAnswer={(confirmed) => onDecision({ confirmed, note })}
    >
      {preview && <SendPreviewView preview={preview} />}
      <FilledField value={note} placeholder={t("message", "留言")} onChanged={setNote} />
    </MessageConfirmFrame>
  );
}
