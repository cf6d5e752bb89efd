/*
 * Offers the button that opens a chat with the person of the card. The store tells through
 * canReach whether that is allowed, and the button shows either way: a tap without permission gets
 * a toast instead of a chat.
 */
import { useState } from "react";
import { GoToChatAction } from "~/actions/messages/go_to_chat";
import { showErrorToast } from "~/base/toast";
import { iconMessageNative } from "~/common/icons";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { perform } from "~/store/store";
import { IconTextButton } from "~/widgets/IconTextButton";
import { canReach } from "./can_reach";
import styles from "./UserCardActions.module.css";
import type { UserCardProps } from "./UserCardPage";

/** The ways to reach someone. */
export function UserCardActions({ userId, chatId }: UserCardProps) {
  const { t } = useTranslation("pages.user_card.widgets.user_card_body");
  const isAllowed = useStoreSelector((state) => canReach(state, userId, chatId), [userId, chatId]);
  const [isOpening, setOpening] = useState(false);
  const write = async () => {
    // While a chat is being opened, further taps do nothing.
    if (isOpening) return;
    if (!isAllowed) return showErrorToast(t("common.no_permission", "无权限"));
    setOpening(true); // two who have never talked wait for the server
    // The action's result carries a reason when there is something to tell; it is shown only after
    // the button has stopped waiting.
    const { reason } = await perform(new GoToChatAction({ userId, moveToTop: true }));
    setOpening(false);
    if (reason) showErrorToast(reason);
  };
  return (
    <div className={styles.actions}>
      <IconTextButton
        icon={iconMessageNative}
        label={t("message", "发消息")}
        isWaiting={isOpening}
        onTap={write}
        className={styles.action}
      />
    </div>
  );
}
