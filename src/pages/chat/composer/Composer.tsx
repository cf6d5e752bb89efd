import { type MouseEvent, useLayoutEffect, useState, useSyncExternalStore } from "react";
import { ChatFooterPanelVisibleSetAction } from "~/actions/messages/message_page";
import { MsgJumpAction } from "~/actions/messages/msg_paging";
import { keyboardKeep } from "~/common/keyboard";
import { MessageReply } from "~/common/msg_render/MessageReply";
import { useKeyboardGone } from "~/common/useKeyboardGone";
import { useTranslation } from "~/common/useTranslation";
import { emit } from "~/store/store";
import { RichTextInputView } from "~/widgets/rich_input/RichTextInputView";
import styles from "./Composer.module.css";
import { ComposerDraft } from "./ComposerDraft";
import { mentionMembers } from "./mention_members";

/** Where one writes in a chat. Each chat has its own, which begins with what was left there. */
export function Composer({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.widgets.chat_footer");
  const [draft] = useState(() => new ComposerDraft(chatId));
  useLayoutEffect(() => draft.open(), [draft]);
  const { input } = draft;
  const hasText = useSyncExternalStore(input.listen, () => !input.isEmpty);
  const replyMsgId = useSyncExternalStore(draft.listen, () => draft.replyMsgId);
  useKeyboardGone(() => input.blur()); // so that the next "back" leaves the page
  const send = () => draft.send();
  // The text itself is lower than a thumb is wide.
  const takeTapBeside = ({ target, currentTarget }: MouseEvent) => {
    if (target === currentTarget) input.focus();
  };

  return (
    // biome-ignore lint/a11y: it only helps those who tap
    <div className={styles.composer} onMouseDown={keyboardKeep} onClick={takeTapBeside}>
      {/* The place for voice is before the box, for emoji and the menu between it and "send". */}
      <div className={styles.box}>
        <RichTextInputView
          input={input}
          label={t("input", "输入消息")}
          onEnter={hasMouse() ? send : undefined}
          onAt={() => void mentionMembers(chatId, input)}
          onFocusChange={(visible) => emit(new ChatFooterPanelVisibleSetAction({ visible }))}
        />
        {replyMsgId && (
          <div className={styles.reply}>
            <MessageReply
              msgId={replyMsgId}
              onTap={() => emit(new MsgJumpAction({ chatId, msgId: replyMsgId }))}
              onClose={() => draft.answer(undefined)}
            />
          </div>
        )}
      </div>
      <button
        type="button"
        className={styles.send}
        data-unneeded={!hasText || undefined}
        onClick={send}
      >
        {t("common.send", "发送")}
      </button>
    </div>
  );
}

/** On a phone's own keyboard Enter begins a line. */
const hasMouse = () => matchMedia("(pointer: fine)").matches;
