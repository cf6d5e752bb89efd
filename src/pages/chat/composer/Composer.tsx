import {
  type MouseEvent,
  useCallback,
  useLayoutEffect,
  useState,
  useSyncExternalStore,
} from "react";
import { MsgJumpAction } from "~/actions/messages/msg_paging";
import { StickerMsgSendAction } from "~/actions/messages/msg_send";
import { iconEmojiTabFaceSmile, iconKeyboard } from "~/common/icons";
import { keyboardKeep } from "~/common/keyboard";
import { LmIcon } from "~/common/LmIcon";
import { MessageReply } from "~/common/msg_render/MessageReply";
import { scaledSize } from "~/common/scale";
import { useTranslation } from "~/common/useTranslation";
import { ChatFooterEmojiPanel } from "~/pages/chat/emoji_panel/ChatFooterEmojiPanel";
import { emit } from "~/store/store";
import { KeyboardPlace } from "~/widgets/keyboard_place/KeyboardPlace";
import { RichTextInputView } from "~/widgets/rich_input/RichTextInputView";
import styles from "./Composer.module.css";
import { ComposerDraft } from "./ComposerDraft";
import { mentionMembers } from "./mention_members";
import { useComposerPanel } from "./useComposerPanel";

export interface ComposerProps {
  readonly chatId: string;
  /** Something opens in the keyboard's place. */
  readonly onPanelOpen: () => void;
}

/** Where one writes in a chat. Each chat has its own, which begins with what was left there. */
export function Composer({ chatId, onPanelOpen }: ComposerProps) {
  const { t } = useTranslation("pages.chat.widgets.chat_footer");
  const [draft] = useState(() => new ComposerDraft(chatId));
  useLayoutEffect(() => draft.open(), [draft]);
  const { input } = draft;
  const hasText = useSyncExternalStore(input.listen, () => !input.isEmpty);
  const replyMsgId = useSyncExternalStore(draft.listen, () => draft.replyMsgId);
  const { panel, toggle, onFocusChange } = useComposerPanel(input, onPanelOpen);
  const [emojiTab, setEmojiTab] = useState(0);
  const stickerSend = useCallback(
    (stickerId: string) => emit(new StickerMsgSendAction({ target: chatId, stickerId })),
    [chatId],
  );
  const send = () => draft.send();
  // The text itself is lower than a thumb is wide.
  const takeTapBeside = ({ target, currentTarget }: MouseEvent) => {
    if (target === currentTarget) input.focus();
  };

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only keeps a tap from having an effect
    <div className={styles.composer} onMouseDown={keyboardKeep}>
      {/* biome-ignore lint/a11y: it only helps those who tap */}
      <div className={styles.row} onClick={takeTapBeside}>
        {/* The place for voice is before the box, and for the menu between emoji and "send". */}
        <div className={styles.box}>
          <RichTextInputView
            input={input}
            label={t("input", "输入消息")}
            onEnter={hasMouse() ? send : undefined}
            onAt={() => void mentionMembers(chatId, input)}
            onFocusChange={onFocusChange}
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
          className={styles.panelButton}
          aria-label={panel === "emoji" ? t("keyboard", "键盘") : t("common.emoji", "表情")}
          onClick={() => toggle("emoji")}
        >
          <LmIcon
            icon={panel === "emoji" ? iconKeyboard : iconEmojiTabFaceSmile}
            size={scaledSize(28)}
          />
        </button>
        <button
          type="button"
          className={styles.send}
          data-unneeded={!hasText || undefined}
          onClick={send}
        >
          {t("common.send", "发送")}
        </button>
      </div>
      <KeyboardPlace panel={panel}>
        {() => (
          <ChatFooterEmojiPanel
            input={input}
            tab={emojiTab}
            onTab={setEmojiTab}
            onSticker={stickerSend}
          />
        )}
      </KeyboardPlace>
    </div>
  );
}

/** On a phone's own keyboard Enter begins a line. */
const hasMouse = () => matchMedia("(pointer: fine)").matches;
