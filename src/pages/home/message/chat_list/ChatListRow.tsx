/*
 * Connects one chat in the store with the way it looks. The view model feeds the picture, the
 * preview and the menu, while `ChatRowView` does the layout. A tap emits the action that opens the
 * chat; a long press opens a menu built from the same view model.
 */
import { memo, useRef, useState } from "react";
import { GoToChatAction } from "~/actions/messages/go_to_chat";
import { keptPicture } from "~/api/kept_home";
import { AvatarImage } from "~/common/AvatarImage";
import { LiveTimeText } from "~/common/LiveTimeText";
import { useLongPress } from "~/common/useLongPress";
import { useStoreSelector } from "~/common/useStoreSelector";
import { emit } from "~/store/store";
import { ChatTagBadges } from "~/widgets/lm_tag_badges/ChatTagBadges";
import { popupMenuShow } from "~/widgets/popup_menu/PopupMenu";
import styles from "./ChatListRow.module.css";
import { ChatPreview } from "./ChatPreview";
import { ChatRowView } from "./ChatRowView";
import { chatListRowVm } from "./chat_list_row_vm";
import { chatRowMenu } from "./chat_row_menu";

interface ChatListRowProps {
  readonly chatId: string;
  /** The custom group in which it is listed. */
  readonly customGroupId?: string;
}

/** One chat: a tap opens it, a long press its menu. It is drawn again only when it changes itself. */
export const ChatListRow = memo(function ChatListRow({ chatId, customGroupId }: ChatListRowProps) {
  const chat = useStoreSelector((state) => chatListRowVm(state, chatId), [chatId]);
  const row = useRef<HTMLDivElement>(null);
  // Marks the row for as long as its menu is awaited, so that one can see which chat the menu is
  // about.
  const [hasMenu, setHasMenu] = useState(false);
  // The menu is placed by the finger across and by the row down. A press at x 120 on a row with
  // top 200 and height 68 gives a box at left 120, top 200, with width 0 and height 68.
  const press = useLongPress(async ({ x }) => {
    if (!chat || !row.current) return;
    const { top, height } = row.current.getBoundingClientRect();
    setHasMenu(true);
    const held = { left: x, top, width: 0, height };
    await popupMenuShow(held, chatRowMenu(chatId, chat, customGroupId));
    setHasMenu(false);
  });
  if (!chat) return null;

  // A picture that was kept goes along as `src`, next to the image from the store; it is undefined
  // when there is none.
  const picture = keptPicture(chat.avatar?.image.uri)?.url;
  return (
    <div ref={row} className={hasMenu ? styles.marked : undefined}>
      <ChatRowView
        chat={chat}
        avatar={
          <AvatarImage
            whose={chat.isGroup ? "group" : "user"}
            image={chat.avatar}
            src={picture}
            size="100%"
            radius={4}
            fit="cover"
          />
        }
        badges={<ChatTagBadges chatId={chatId} />}
        time={<LiveTimeText timestamp={chat.sentAt} />}
        preview={<ChatPreview chat={chat} />}
        press={press}
        onTap={() => emit(new GoToChatAction({ chatId }))}
      />
    </div>
  );
});
