/*
 * Draws the top of a chat page from a view model that is worked out from the store in one place.
 * The presence of `peer` in it separates the two layouts: a private chat shows a second line and
 * opens the user card, any other shows a member count and opens the member list. The typing hint
 * sits in a component of its own below the title.
 */
import { nav } from "~/base/nav";
import { iconNotificationClose } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { scaledSize } from "~/common/scale";
import { useUserCard } from "~/common/UserCardTap";
import { useDeadlineRefresh } from "~/common/useDeadlineRefresh";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { isPrivateChat } from "~/store/entries/chat_predicates";
import { chatDisplayName } from "~/store/entries/display_name";
import { getChat, privateChatPeer, privateChatPeerId } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { ChatTagBadges } from "~/widgets/lm_tag_badges/ChatTagBadges";
import styles from "./ChatHeader.module.css";

/** The name of a chat, and what to know before writing there. A tap leads to those in it. */
export function ChatHeader({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.widgets.chat_app_bar.chat_header");
  const header = useStoreSelector((state) => chatHeaderVm(state, chatId), [chatId]);
  // Called before the early return because React needs the same hooks in the same order on each
  // render. Outside a private chat there is no peer, so the id is undefined.
  const openPeer = useUserCard(header?.peer?.userId);
  if (!header) return null;
  const { title, memberCount, isMuted, peer } = header;
  const openMembers = () => nav.push("/chat/groupSetting/member", { chatId });
  // This may come out undefined for a peer, in which case no button is laid over the header.
  const tap = peer ? openPeer : openMembers;
  return (
    <div className={styles.header}>
      {tap && (
        <button
          type="button"
          className={styles.tap}
          aria-label={peer ? t("user_card", "查看名片") : t("members", "查看全部群成员")}
          onClick={tap}
        />
      )}
      <div className={styles.line}>
        <h1 className={peer ? styles.peer : styles.group}>{title}</h1>
        {memberCount > 0 && <span className={styles.count}>({memberCount})</span>}
        <ChatTagBadges chatId={chatId} />
        {isMuted && (
          <LmIcon icon={iconNotificationClose} size={scaledSize(14)} className={styles.muted} />
        )}
      </div>
      {peer && <PeerLine intro={peer.intro} typingEndAt={peer.typingEndAt} />}
    </div>
  );
}

/** That the other one is typing, or else the words with which they introduce themselves. */
function PeerLine({ intro, typingEndAt }: { intro: string; typingEndAt: bigint }) {
  const { t } = useTranslation("pages.chat.widgets.chat_app_bar.chat_header.private_header");
  // Called in this small component so that a refresh at the deadline renders this line again and
  // not the whole header.
  const isTyping = useDeadlineRefresh(typingEndAt);
  const text = isTyping ? t("user_typing.hint", "对方正在输入...") : intro;
  // With neither typing nor an introduction the text is empty, and no paragraph is drawn.
  return text && <p className={styles.peerLine}>{text}</p>;
}

/**
 * Gathers what the header shows, so that the component need not know how the store is laid out.
 * The time at which typing ends comes from the state of the message page, not from the chat's own
 * entry.
 */
function chatHeaderVm(state: VamuxContext, chatId: string) {
  const chat = getChat(state, chatId);
  // The remark is left out of the name because the title below adds it itself. A group named "Team
  // A" with the remark "Lunch" becomes "Lunch (Team A) "; a private chat shows the name without
  // it.
  const name = chatDisplayName(state, chat, { ignoreRemark: true });
  const remark = chat?.chatUserInfo?.groupUserInfo.groupRemark;
  const isPrivate = isPrivateChat(chat);
  const peer = privateChatPeer(state, chat);
  // A private chat, a missing group and a missing count all give 0 members, which hides the
  // number.
  return {
    title: remark && !isPrivate ? `${remark} (${name}) ` : name,
    memberCount: Number((!isPrivate && chat?.group?.groupMemberCount) || 0),
    isMuted: chat?.chatUserInfo?.isMuteNotification ?? false,
    peer: isPrivate
      ? {
          userId: privateChatPeerId(state, chat),
          intro: peer?.userBase?.userIntro.introText ?? "",
          typingEndAt: state.uiMessagePage.userTyping.endAt,
        }
      : undefined,
  };
}
