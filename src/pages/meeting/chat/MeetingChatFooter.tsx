import { RoomChatDraftAction, RoomMsgSendAction } from "~/actions/calls/room_chat";
import { hasMouse, keyboardKeep } from "~/common/keyboard";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { currentState, emit } from "~/store/store";
import { KeyboardPlace } from "~/widgets/keyboard_place/KeyboardPlace";
import { useEntry } from "~/widgets/navigator/entry";
import { documentToMsgText, msgTextToContent } from "~/widgets/rich_input/msg_text";
import { RichInput } from "~/widgets/rich_input/RichInput";
import { RichTextInputView } from "~/widgets/rich_input/RichTextInputView";
import styles from "./MeetingChatFooter.module.css";

/** Where one writes in the chat of the open room. What isn't sent is there again the next time. */
export function MeetingChatFooter() {
  const { t } = useTranslation("pages.meeting.meeting_chat.widgets.meeting_chat_footer");
  const draft = useEntry().controller(Draft);
  const { input } = draft;
  const send = () => {
    const { text } = draft;
    if (!text) return;
    const value = dto.change(text, { content: text.content.trimEnd() });
    emit(new RoomMsgSendAction({ text: value }));
    input.load();
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only keeps a tap from having an effect
    <footer className={styles.footer} onMouseDown={keyboardKeep}>
      <div className={styles.row}>
        <div className={styles.box}>
          <RichTextInputView
            input={input}
            label={t("input", "输入消息")}
            onEnter={hasMouse() ? send : undefined}
          />
        </div>
        <button type="button" className={styles.send} onClick={send}>
          {t("common.send", "发送")}
        </button>
      </div>
      <KeyboardPlace panel={undefined}>{() => null}</KeyboardPlace>
    </footer>
  );
}

/** What is being written. When its page closes it stays with the room. */
class Draft {
  readonly input: RichInput;

  constructor() {
    const state = currentState();
    const draft = state.uiMeetingPage.meeting?.chatDraft;
    this.input = new RichInput(draft && msgTextToContent(state, draft, ""));
  }

  get text(): dto.MsgText | undefined {
    return documentToMsgText(currentState(), this.input.doc);
  }

  dispose(): void {
    emit(new RoomChatDraftAction({ text: this.text }));
  }
}
