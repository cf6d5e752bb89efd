/*
 * Draws a recommended person as a contact card and opens the private chat with them on a tap. Name
 * and avatar come from the store where it knows the user, and otherwise from the card.
 */
import { GoToChatAction } from "~/actions/messages/go_to_chat";
import { plainName } from "~/base/plain_name";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { userDisplayName } from "~/store/entries/display_name";
import { getUser } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { emit } from "~/store/store";
import { MsgContactCard } from "./MsgContactCard";
import type { MsgContentProps } from "./render_options";

/** A tap opens the private chat with whom it recommends. */
export function MsgRenderUserCard({ content, options }: MsgContentProps<"userCard">) {
  const { t } = useTranslation("common.msg_render.user_card");
  // An empty id names nobody to chat with, so the card is then drawn without a tap.
  const { userId } = content;
  const user = useStoreSelector((state) => userCardVm(state, content), [content]);
  if (!user) return null;
  return (
    <MsgContactCard
      options={options}
      whose="user"
      {...user}
      caption={t("user_card", "个人名片")}
      onTap={userId ? () => emit(new GoToChatAction({ userId, moveToTop: true })) : undefined}
    />
  );
}

/**
 * The name falls back when it is empty, the avatar only when it is missing. The result has just
 * the two fields that are spread into MsgContactCard.
 */
function userCardVm(state: VamuxContext, { userId, userName, userAvatar }: dto.MsgUserCard) {
  const user = getUser(state, userId);
  return {
    name: userDisplayName(user) || plainName(userName),
    avatar: user?.userBase?.userAvatar ?? userAvatar,
  };
}
