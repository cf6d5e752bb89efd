import { memo } from "react";
import { GoToChatAction } from "~/actions/messages/go_to_chat";
import { keptPicture } from "~/api/kept_home";
import { AvatarImage } from "~/common/AvatarImage";
import { LiveTimeText } from "~/common/LiveTimeText";
import { useLongPress } from "~/common/useLongPress";
import { useStoreSelector } from "~/common/useStoreSelector";
import { emit } from "~/store/store";
import { ChatTagBadges } from "~/widgets/lm_tag_badges/ChatTagBadges";
import { popupMenuShow } from "~/widgets/popup_menu/PopupMenu";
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
  const press = useLongPress((point) => {
    if (chat) void popupMenuShow(point, chatRowMenu(chatId, chat, customGroupId));
  });
  if (!chat) return null;

  const picture = keptPicture(chat.avatar?.image.uri)?.url;
  return (
    <ChatRowView
      chat={chat}
      avatar={<AvatarImage image={chat.avatar} src={picture} size="100%" radius={4} fit="cover" />}
      badges={<ChatTagBadges chatId={chatId} />}
      time={<LiveTimeText timestamp={chat.sentAt} />}
      preview={<ChatPreview chat={chat} />}
      press={press}
      onTap={() => emit(new GoToChatAction({ chatId }))}
    />
  );
});
