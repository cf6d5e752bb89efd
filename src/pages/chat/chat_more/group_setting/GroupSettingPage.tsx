/*
 * Puts together the settings of a group as groups of rows: members, history, the group's own
 * details, the member's switches, and the way out. The page hands the chat id to the rows and
 * keeps almost no state for them; they read the store and send their own updates. What it decides
 * itself is whether the card can be shared, which places lead on to further pages, and that the
 * last row quits the group.
 */
import { nav } from "~/base/nav";
import { iconQrcode, iconShareExternal } from "~/common/icons";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { ChatHistoryCells } from "~/pages/chat/chat_more/ChatHistoryCells";
import { ChatNoticeCells } from "~/pages/chat/chat_more/ChatNoticeCells";
import { ChatComplainCell } from "~/pages/chat/chat_more/chat_complain/ChatComplainCell";
import { canAddMemberAndShare } from "~/store/entries/chat_predicates";
import { getChat } from "~/store/entries/lookup";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { ListCell } from "~/widgets/cell/ListCell";
import { NavCell } from "~/widgets/cell/NavCell";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { GroupAliasCell } from "./GroupAliasCell";
import { GroupAvatarCell } from "./GroupAvatarCell";
import { GroupNameCell } from "./GroupNameCell";
import { GroupRemarkCell } from "./GroupRemarkCell";
import { GroupAnnouncementCell } from "./group_announcement/GroupAnnouncementCell";
import { groupCardShare } from "./group_card_share";
import { GroupMemberCountCell } from "./group_member/GroupMemberCountCell";
import { MemberPreviewGrid } from "./group_member/MemberPreviewGrid";
import { groupQuit } from "./group_quit";
import { ShowAliasCell } from "./ShowAliasCell";

/** All that there is to a group besides its messages. Each row knows by itself what it shows and who may use it. */
export function GroupSettingPage({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.chat_more.group_setting");
  // One predicate covers both adding members and sharing the card. It runs inside the selector, so
  // a change of the chat in the store can make the share button come or go while the page is open.
  const canShare = useStoreSelector(
    (state) => canAddMemberAndShare(getChat(state, chatId)),
    [chatId],
  );
  // Built on each render, but put among the actions just when sharing is allowed. It then stands
  // before the QR code, which is there for every member.
  const share = {
    icon: iconShareExternal,
    label: t("share.by_forward", "分享群名片"),
    onTap: () => groupCardShare(chatId),
  };
  return (
    <PageNavBar
      title={t("title", "群聊设置")}
      actions={[
        ...(canShare ? [share] : []),
        {
          icon: iconQrcode,
          label: t("chat_group_qrcode.title", "群二维码名片"),
          onTap: () => nav.push("/chat/groupSetting/qrCode", { chatId }),
        },
      ]}
      safeArea
    >
      <CellGroup>
        <MemberPreviewGrid chatId={chatId} />
        <GroupMemberCountCell chatId={chatId} />
      </CellGroup>
      <CellGroup>
        <ChatHistoryCells chatId={chatId} />
      </CellGroup>
      <CellGroup>
        <GroupAvatarCell chatId={chatId} />
        <GroupNameCell chatId={chatId} />
        <GroupAnnouncementCell chatId={chatId} />
        <ListCell
          title={t("management", "群管理")}
          onTap={() => nav.push("/chat/groupSetting/management", { chatId })}
        />
        <GroupRemarkCell chatId={chatId} />
        <GroupAliasCell chatId={chatId} />
      </CellGroup>
      <CellGroup>
        <ShowAliasCell chatId={chatId} />
        <ChatNoticeCells chatId={chatId} />
        <ChatComplainCell chatId={chatId} />
      </CellGroup>
      <CellGroup>
        <NavCell
          title={t("remove_quit", "删除并退出")}
          tone="danger"
          onTap={() => groupQuit(chatId)}
        />
      </CellGroup>
    </PageNavBar>
  );
}
