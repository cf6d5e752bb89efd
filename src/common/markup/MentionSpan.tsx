/*
 * Draws one mention from its token's user id and from what the message and the chat know of that
 * person.
 */
import { useUserCard } from "~/common/UserCardTap";
import { UserNameText } from "~/common/UserNameText";
import { useTranslation } from "~/common/useTranslation";
import { mentionAllId } from "~/store/messages/mention";
import type { MarkupRenderConfig } from "./MarkupText";
import styles from "./spans.module.css";
import { TextTap } from "./TextTap";

interface MentionSpanProps {
  readonly userId: string;
  readonly isRead: boolean;
  readonly config: MarkupRenderConfig;
}

/** "@张三": in a box of its own when that is who reads it, with a dot when the writer does. */
export function MentionSpan({ userId, isRead, config }: MentionSpanProps) {
  const { t } = useTranslation("common");
  const { inline, chatId, profileId, isSentByMyself, mentionUsers } = config;
  // The message's own list gives a fallback name and tells whether the person is in the chat.
  const listed = mentionUsers?.find((user) => user.userId === userId);
  const isEveryone = userId === mentionAllId;
  // Hooks must run in the same order at every render, so this stands before the return for inline.
  const openCard = useUserCard(isEveryone ? undefined : userId, chatId);

  const name = (
    <>
      <span className={styles.at}>@</span>
      {isEveryone ? (
        t("common.mention_all_members", "所有人")
      ) : (
        <UserNameText userId={userId} chatId={chatId} fallback={listed?.userName} />
      )}
    </>
  );
  if (inline) return <span className={styles.mention}>{name}</span>;

  const isMe = userId === profileId;
  // Somebody the message doesn't list counts as an outsider, since isInChat is then undefined.
  const isMember = isEveryone || listed?.isInChat;
  // The class for the reader wins over that for members. The dot is left out for a mention of
  // everyone or of oneself.
  return (
    <TextTap
      className={isMe ? styles.me : isMember ? styles.member : styles.outsider}
      onTap={openCard}
    >
      {name}
      {isSentByMyself && !isEveryone && !isMe && (
        <span className={isRead ? styles.read : styles.unread} data-read={isRead} />
      )}
    </TextTap>
  );
}
