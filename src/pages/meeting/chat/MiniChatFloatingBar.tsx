/*
 * Draws the small bar over the pictures, with one button that picks and sends an emoji and one
 * that opens the chat page. Both get their handlers from useWindowDrag, which tells a tap from a
 * drag, so the bar can be moved by either of them. The emoji button is there only while the store
 * says that chatting is allowed; the other stays in any case.
 */
import { useRef } from "react";
import { RoomMsgSendAction } from "~/actions/calls/room_chat";
import { writeMsgText } from "~/base/token";
import { useIsSideways } from "~/common/frame";
import { iconEmojiTabFaceSmile } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { scaledSize } from "~/common/scale";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { sidebarOpen } from "~/pages/meeting/common/sidebar_open";
import { useWindowDrag } from "~/pages/meeting/common/useWindowDrag";
import { isRoomChatAllowed } from "~/store/calls/room_roles";
import { emit } from "~/store/store";
import { emojiPick } from "~/widgets/popup_menu/emoji_pick";
import styles from "./MiniChatFloatingBar.module.css";

/** Sends an emoji at once, or leads to the chat. One can move it away from what it covers. */
export function MiniChatFloatingBar() {
  const { t } = useTranslation("pages.meeting.meeting_mini_chat.widgets.mini_chat_floating_bar");
  const isSideways = useIsSideways();
  const isAllowed = useStoreSelector(({ uiMeetingPage }) => isRoomChatAllowed(uiMeetingPage));
  const emojiButton = useRef<HTMLButtonElement>(null);
  // Each button has handlers of its own, but both move their parent element, which is the bar.
  // They must therefore stay its direct children. Once a finger has moved more than 10 pixels, the
  // click that follows doesn't run the callback.
  const pickEmoji = useWindowDrag(() => void miniChatEmojiSend(emojiButton.current), {
    snaps: true,
  });
  const openChat = useWindowDrag(() => sidebarOpen("/meeting/sidebar/chat"), { snaps: true });
  return (
    // A new element for each way to hold the phone returns to its first place.
    <div key={String(isSideways)} className={styles.bar} data-sideways={isSideways || undefined}>
      {isAllowed && (
        <button
          ref={emojiButton}
          type="button"
          className={styles.button}
          aria-label={t("common.emoji", "表情")}
          {...pickEmoji}
        >
          <LmIcon icon={iconEmojiTabFaceSmile} size={scaledSize(24)} />
        </button>
      )}
      <button type="button" className={styles.button} {...openChat}>
        {t("type_to_chat", "说点什么")}
      </button>
    </div>
  );
}

async function miniChatEmojiSend(button: Element | null): Promise<void> {
  // The picker needs the button as its anchor. Without a button, or when nothing was picked, no
  // message goes out.
  const payload = button && (await emojiPick(button));
  if (!payload) return;
  const content = writeMsgText([{ kind: "emoji", payload }]);
  emit(new RoomMsgSendAction({ text: dto.make(dto.MsgTextSchema, { content }) }));
}
