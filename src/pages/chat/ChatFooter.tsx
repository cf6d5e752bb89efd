/*
 * Shows one of three things at the bottom of a chat: the bar for selected messages, the composer,
 * or the reasons why writing is refused. Selecting is looked at first, so it wins even where one
 * may not write. The reasons are worked out on each render, needed or not, because they come from
 * hooks.
 */
import { formatTimestamp } from "~/base/time_format";
import { useDeadlineRefresh } from "~/common/useDeadlineRefresh";
import { useTranslation } from "~/common/useTranslation";
import { useTwelveHour } from "~/common/useTwelveHour";
import styles from "./ChatFooter.module.css";
import { ChatFooterSelect } from "./ChatFooterSelect";
import { type ChatPageVm, canWrite } from "./chat_page_vm";
import { Composer, type ComposerProps } from "./composer/Composer";

interface ChatFooterProps extends ComposerProps {
  readonly chat: ChatPageVm;
}

/** Where one writes, or else why one can't. */
export function ChatFooter({ chat, ...composer }: ChatFooterProps) {
  const reasons = useRefusal(chat);
  useDeadlineRefresh(chat.banExpiresAt);
  if (chat.isKnown && chat.isSelecting) return <ChatFooterSelect chatId={composer.chatId} />;
  // The key makes a new composer for another chat, so no component state is carried over.
  if (canWrite(chat)) return <Composer key={composer.chatId} {...composer} />;
  return (
    <footer className={styles.refusal}>
      {reasons.map((reason) => (
        <p key={reason}>{reason}</p>
      ))}
    </footer>
  );
}

/** What to say to someone who can't write. */
function useRefusal(chat: ChatPageVm): string[] {
  const { t } = useTranslation("pages.chat.chat_page");
  const twelveHour = useTwelveHour();

  // The first three cases return a single line and hide whatever follows; a banned chat says
  // nothing of one's own ban.
  if (!chat.isKnown || chat.hasQuit) {
    return [t("unable_to_send_when_quit", "无法在已经退出的群聊中发送消息")];
  }
  if (chat.isChatBanned) {
    return [t("chat_is_banned", "该聊天已被禁用，您无法在该聊天发送消息")];
  }
  if (!chat.canSend) {
    return [
      chat.isPrivate
        ? t("disable_send_msg", "对方开启了聊天限制，您无法向对方发送消息")
        : t("only_owner_and_admin_send_msg", "已开启仅群主和管理员可以发送消息"),
    ];
  }
  // A permanent and a temporary ban can both be told, in that order. With neither, the list stays
  // empty.
  const lines: string[] = [];
  if (chat.isPermanentlyBanned) {
    lines.push(t("user_is_banned_permanently.footer", "您已被永久禁言"));
  }
  if (chat.banExpiresAt > 0n) {
    const options = { twelveHour, dateOnly: true, withTime: true };
    const until = formatTimestamp(chat.banExpiresAt, options).short;
    lines.push(`${t("user_is_banned_temporary.footer", "您已被禁言，持续至")} ${until}`);
  }
  return lines;
}
