/*
 * Lays out the settings of a one-to-one chat: the other person's tile, a button that starts a
 * group with them, and the cells for history, notices and complaints. The store gives the peer's
 * id from the chat, and the tile, the group button and the share action in the bar all depend on
 * it. The remaining cells take the chat's id and need no peer.
 */
import { iconPlus, iconShareExternal } from "~/common/icons";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { ChatHistoryCells } from "~/pages/chat/chat_more/ChatHistoryCells";
import { ChatNoticeCells } from "~/pages/chat/chat_more/ChatNoticeCells";
import { ChatComplainCell } from "~/pages/chat/chat_more/chat_complain/ChatComplainCell";
import { MemberTile } from "~/pages/chat/chat_more/member_tiles/MemberTile";
import { TileButton } from "~/pages/chat/chat_more/member_tiles/TileButton";
import { TileRow } from "~/pages/chat/chat_more/member_tiles/TileRow";
import { getChat, privateChatPeerId } from "~/store/entries/lookup";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { groupCreate } from "~/widgets/group_create/group_create";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { shareUserCard } from "~/widgets/share_user_card";

/** All that there is to a private chat besides its messages. */
export function PrivateSettingPage({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.chat_more.private_setting");
  // Can be empty while the store cannot name the peer; the page then still opens, with an empty
  // row and no share action.
  const peerId = useStoreSelector(
    (state) => privateChatPeerId(state, getChat(state, chatId)),
    [chatId],
  );
  // Takes the id as a parameter, so the action is built where the peer is known to exist and its
  // tap handler never sees an undefined id.
  const share = (userId: string) => ({
    icon: iconShareExternal,
    label: t("share.by_forward", "分享个人名片"),
    onTap: () => shareUserCard(userId),
  });
  return (
    <PageNavBar title={t("title", "聊天设置")} actions={peerId ? [share(peerId)] : []} safeArea>
      <CellGroup>
        <TileRow isSetting>
          {peerId && (
            <>
              <MemberTile chatId={chatId} userId={peerId} byOwnName />
              <TileButton
                icon={iconPlus}
                label={t("new_chat", "发起群聊")}
                onTap={() => groupCreate(peerId)}
              />
            </>
          )}
        </TileRow>
      </CellGroup>
      <CellGroup>
        <ChatHistoryCells chatId={chatId} />
      </CellGroup>
      <CellGroup>
        <ChatNoticeCells chatId={chatId} />
        <ChatComplainCell chatId={chatId} />
      </CellGroup>
    </PageNavBar>
  );
}
