/*
 * Asks before files go into a chat and lets the member take some out first. `openSendFileConfirm`
 * looks up the chat and opens the dialog, whose state holds the files that are left. Confirming
 * resolves with those; cancelling, the back key or removing the last file resolves with
 * `undefined`.
 */
import { useState } from "react";
import { fileSizeFormat } from "~/base/file_size";
import { plainName } from "~/base/plain_name";
import { FileTypeIcon } from "~/common/FileTypeIcon";
import { useStrayTap } from "~/common/useStrayTap";
import { useTranslation } from "~/common/useTranslation";
import { getChat } from "~/store/entries/lookup";
import { currentState } from "~/store/store";
import type { ChatSelectorItem } from "~/widgets/item_cell/item";
import { chatItem } from "~/widgets/item_cell/item_facts";
import { showAppDialog } from "~/widgets/lm_dialog/app_dialog";
import { RemoveButton } from "~/widgets/RemoveButton";
import { MessageConfirmFrame } from "./MessageConfirmFrame";
import styles from "./SendFileConfirmDialog.module.css";

/** Asks before files go into a chat. Gives those that are left of them, or nothing. */
export function openSendFileConfirm(
  chatId: string,
  files: readonly File[],
): Promise<readonly File[] | undefined> {
  // Read once, at opening. If the chat isn't in the store, the dialog still opens, only without a
  // recipient.
  const chat = getChat(currentState(), chatId);
  const chats = chat ? [chatItem(currentState(), chat)] : [];
  return showAppDialog<readonly File[]>((close) => (
    <SendFileConfirmDialog chats={chats} files={files} onDecision={close} />
  ));
}

interface SendFileConfirmDialogProps {
  readonly chats: readonly ChatSelectorItem[];
  readonly files: readonly File[];
  readonly onDecision: (files?: readonly File[]) => void;
}

function SendFileConfirmDialog({ chats, files, onDecision }: SendFileConfirmDialogProps) {
  const { t } = useTranslation("widgets.lm_dialog.lm_message_confirm_dialog");
  // Starts as the caller's list, which is never changed: removing makes a new array.
  const [left, setLeft] = useState(files);
  const strayTap = useStrayTap(left);
  const remove = (file: File) => {
    // Compares the objects, not their names, so of two files with the same name only the tapped
    // one goes. From a, b and c, removing b leaves a and c.
    const others = left.filter((each) => each !== file);
    // An empty list is never shown or returned: taking out the last file ends the dialog as
    // cancelling does, so a caller that gets a list from a non-empty start has at least one file.
    if (others.length > 0) setLeft(others);
    else onDecision();
  };
  // A file of 0 bytes is listed with "文件未知大小" instead of a size, and can still be sent.
  return (
    <MessageConfirmFrame
      title={t("send_file_to", "发送文件给:")}
      chats={chats}
      onAnswer={(confirmed) => onDecision(confirmed ? left : undefined)}
    >
      <ul className={styles.files} {...strayTap}>
        {left.map((file, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: two files may have the same name
          <li key={index} className={styles.file}>
            <FileTypeIcon fileName={file.name} size={50} />
            <span className={styles.text}>
              <span className={styles.name}>{plainName(file.name)}</span>
              {file.size > 0 ? fileSizeFormat(file.size) : t("file_unknown_size", "文件未知大小")}
            </span>
            <RemoveButton onTap={() => remove(file)} />
          </li>
        ))}
      </ul>
    </MessageConfirmFrame>
  );
}
