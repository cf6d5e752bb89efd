/*
 * Draws a group's card, with a caption that tells how things stand between the group and the
 * reader. What the store knows of the group goes before what the card itself carries. A member's
 * tap opens the chat, and anyone else's is handed to `onGroupCard` where the options have it.
 */
import { GoToChatAction } from "~/actions/messages/go_to_chat";
import { plainName } from "~/base/plain_name";
import { useDeadlineRefresh } from "~/common/useDeadlineRefresh";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { isGroupDisbanded } from "~/store/entries/chat_predicates";
import { chatDisplayName } from "~/store/entries/display_name";
import { getChat } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { emit } from "~/store/store";
import { MsgContactCard } from "./MsgContactCard";
import type { MsgContentProps } from "./render_options";

/** An invitation to a group. A tap opens the group for those who are in it. */
export function MsgRenderGroupCard({ content, options }: MsgContentProps<"groupCard">) {
  const { t } = useTranslation("common.msg_render.group_card");
  const { chatId, groupJoinSessionExpiresAt: expiresAt } = content;
  const group = useStoreSelector((state) => groupCardVm(state, content), [content]);
  // An `expiresAt` of 0n means no expiry: the second test keeps such a card from being called
  // expired. The hook stands first because behind `&&` it would be skipped on some renders, which
  // React forbids.
  const isExpired = !useDeadlineRefresh(expiresAt) && expiresAt > 0n;
  if (!group) return null;

  const { onGroupCard } = options;
  const open = () => emit(new GoToChatAction({ chatId, moveToTop: true }));
  // Expiry goes before disbanding, and that before membership. The tap looks at membership alone,
  // so a member can open the chat from an expired card too.
  const caption = () => {
    if (isExpired) return t("footer.expired", "群名片已过期");
    if (group.isDisbanded) return t("footer.disbanded", "群已解散");
    if (group.isMember) return t("footer.already_in_group", "已加入该群聊");
    return t("footer.group_card", "群名片");
  };
  // Stays undefined without a handler, and the card then can't be tapped.
  const join = onGroupCard && (() => onGroupCard(content));
  return (
    <MsgContactCard
      options={options}
      whose="group"
      avatar={group.avatar}
      name={group.name}
      caption={caption()}
      onTap={group.isMember ? open : join}
    />
  );
}

/**
 * An empty name falls back to the card's, while the avatar does so only when it's missing. A chat
 * the store doesn't hold makes `isMember` false.
 */
function groupCardVm(state: VamuxContext, card: dto.MsgGroupCard) {
  const chat = getChat(state, card.chatId);
  return {
    name: chatDisplayName(state, chat) || plainName(card.groupName),
    avatar: chat?.chatBase?.groupBase.groupAvatar ?? card.groupAvatar,
    isMember: chat?.chatUserInfo !== undefined && chat.group?.isRemoved === undefined,
    isDisbanded: isGroupDisbanded(chat),
  };
}
