/*
 * Draws the input row of a chat and the panels that take the keyboard's place. Text and answered
 * message live in a ComposerDraft, which this component opens while it is mounted and watches
 * through two small subscriptions; sending goes through the draft, while stickers are emitted
 * directly and leave the text alone. Which panel is open comes from useComposerPanel, and the
 * buttons toggle it, each turning into a keyboard button while its own panel is open.
 */
import {
  type MouseEvent,
  useCallback,
  useLayoutEffect,
  useState,
  useSyncExternalStore,
} from "react";
import { MsgJumpAction } from "~/actions/messages/msg_paging";
import { StickerMsgSendAction } from "~/actions/messages/msg_send";
import { translate } from "~/base/text";
import {
  iconEmojiTabFaceSmile,
  iconKeyboard,
  iconMicrophone,
  iconPlusCircle,
} from "~/common/icons";
import { hasMouse, keyboardKeep } from "~/common/keyboard";
import { LmIcon } from "~/common/LmIcon";
import { MessageReply } from "~/common/msg_render/MessageReply";
import { scaledSize } from "~/common/scale";
import { useTranslation } from "~/common/useTranslation";
import { ChatFooterEmojiPanel } from "~/pages/chat/emoji_panel/ChatFooterEmojiPanel";
import { ChatFooterMenuPanel } from "~/pages/chat/menu_panel/ChatFooterMenuPanel";
import { RecommendedPhotoCard } from "~/pages/chat/menu_panel/RecommendedPhotoCard";
import { ChatFooterAudioRecordPanel } from "~/pages/chat/voice_panel/ChatFooterAudioRecordPanel";
import { emit } from "~/store/store";
import { KeyboardPlace } from "~/widgets/keyboard_place/KeyboardPlace";
import { permissionRequestWithNotice } from "~/widgets/permission/permission_request";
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
  // Made once per mount. A later change of chatId would not reach it, so another chat needs a
  // freshly mounted Composer, or its text would go to the former chat.
  const [draft] = useState(() => new ComposerDraft(chatId));
  // What open returns becomes the cleanup: on unmount it stops the listeners, saves what is
  // pending and reports that typing has ended.
  useLayoutEffect(() => draft.open(), [draft]);
  const { input } = draft;
  // The snapshot is a boolean, so typing further letters does not render the composer again; just
  // the step between empty and not empty does. It also decides whether the menu or the send button
  // is marked as unneeded.
  const hasText = useSyncExternalStore(input.listen, () => !input.isEmpty);
  const replyMsgId = useSyncExternalStore(draft.listen, () => draft.replyMsgId);
  const { panel, toggle, onFocusChange } = useComposerPanel(input, onPanelOpen);
  // Held here and not in the emoji panel, so that the tab is still the same when the panel is
  // closed and opened again.
  const [emojiTab, setEmojiTab] = useState(0);
  const stickerSend = useCallback(
    (stickerId: string) => emit(new StickerMsgSendAction({ target: chatId, stickerId })),
    [chatId],
  );
  // Used by the button and, where there is a mouse, by the Enter key; elsewhere onEnter stays
  // undefined. The draft empties itself once the message is queued, so nothing is cleared here.
  const send = () => draft.send();
  // The text itself is lower than a thumb is wide.
  const takeTapBeside = ({ target, currentTarget }: MouseEvent) => {
    // Clicks on the buttons and the text bubble up to the row as well. Comparing the two targets
    // lets through those on the bare row, or a tap on a panel button would also focus the input.
    if (target === currentTarget) input.focus();
  };

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only keeps a tap from having an effect
    <div className={styles.composer} onMouseDown={keyboardKeep}>
      {panel === "menu" && <RecommendedPhotoCard chatId={chatId} />}
      {/* biome-ignore lint/a11y: it only helps those who tap */}
      <div className={styles.row} onClick={takeTapBeside}>
        <PanelButton
          label={panel === "voice" ? t("keyboard", "键盘") : t("voice", "语音")}
          icon={panel === "voice" ? iconKeyboard : iconMicrophone}
          onTap={async () => {
            // The order matters: closing the voice panel asks for nothing, and opening it waits
            // for the microphone. A refusal leaves the current panel as it is.
            if (panel === "voice" || (await microphoneAllow())) toggle("voice");
          }}
        />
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
        <PanelButton
          label={panel === "emoji" ? t("keyboard", "键盘") : t("common.emoji", "表情")}
          icon={panel === "emoji" ? iconKeyboard : iconEmojiTabFaceSmile}
          onTap={() => toggle("emoji")}
        />
        <PanelButton
          label={panel === "menu" ? t("keyboard", "键盘") : t("menu", "更多")}
          icon={panel === "menu" ? iconKeyboard : iconPlusCircle}
          isUnneeded={hasText}
          onTap={() => toggle("menu")}
        />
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
        {(shown) => {
          // Goes by the value that KeyboardPlace passes in, not by panel itself, so KeyboardPlace
          // decides what is drawn. Any other value draws nothing.
          switch (shown) {
            case "voice":
              return <ChatFooterAudioRecordPanel chatId={chatId} />;
            case "menu":
              return <ChatFooterMenuPanel chatId={chatId} />;
            case "emoji":
              // Works on the same input as the text field, so emoji end up in the draft, whereas a
              // sticker is sent at once.
              return (
                <ChatFooterEmojiPanel
                  input={input}
                  tab={emojiTab}
                  onTab={setEmojiTab}
                  onSticker={stickerSend}
                />
              );
          }
        }}
      </KeyboardPlace>
    </div>
  );
}

interface PanelButtonProps {
  readonly label: string;
  readonly icon: string;
  /** It makes room for what is needed more. */
  readonly isUnneeded?: boolean;
  /**
   * The result is ignored, which lets the voice button pass an async function.
   */
  readonly onTap: () => unknown;
}

/** Opens what stands in the keyboard's place, or brings the keyboard back. */
function PanelButton({ label, icon, isUnneeded, onTap }: PanelButtonProps) {
  // React would write a false data attribute as the text "false", and a selector for its mere
  // presence would still match; undefined leaves it out. The label is needed because the button
  // holds nothing but an icon.
  return (
    <button
      type="button"
      className={styles.panelButton}
      data-unneeded={isUnneeded || undefined}
      aria-label={label}
      onClick={onTap}
    >
      <LmIcon icon={icon} size={scaledSize(28)} />
    </button>
  );
}

/**
 * Stands outside the component and so uses translate instead of the hook. False keeps the voice
 * panel from opening.
 */
function microphoneAllow(): Promise<boolean> {
  return permissionRequestWithNotice({
    title: translate("common.privacy.title.microphone", "麦克风权限使用说明："),
    message: translate(
      "common.privacy.message.microphone",
      "如果不允许，你将无法在{{appName}}中发送语音消息，也无法使用音视频通话。",
    ),
    permissions: ["microphone"],
  });
}
