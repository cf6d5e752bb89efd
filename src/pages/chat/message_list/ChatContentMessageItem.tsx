import { memo } from "react";
import { AvatarImage } from "../../../common/AvatarImage";
import { useStoreSelector } from "../../../common/useStoreSelector";
import { getMsg, getUser } from "../../../store/lookup";
import { msgTextOf } from "../../../store/mention";
import { isMsgSentByMe } from "../../../store/msg_predicates";
import type { VamuxContext } from "../../../store/records";
import styles from "./ChatContentMessageItem.module.css";

interface ChatContentMessageItemProps {
  readonly msgId: string;
  /** It was asked for, and so told from the others for a moment. */
  readonly isJumpTarget: boolean;
}

/** A message with who wrote it, on the ground that shows whether it is pinned. */
export const ChatContentMessageItem = memo(function ChatContentMessageItem({
  msgId,
  isJumpTarget,
}: ChatContentMessageItemProps) {
  const row = useStoreSelector((state) => messageItemVm(state, msgId), [msgId]);
  if (!row) return null;
  return (
    <div
      className={row.isPinned ? styles.pinned : styles.ground}
      data-jump-target={isJumpTarget || undefined}
    >
      <div className={row.isSentByMe ? styles.mine : styles.row}>
        <AvatarImage image={row.avatar} size={40} radius={4} />
        <p className={styles.bubble}>{row.text}</p>
      </div>
    </div>
  );
});

function messageItemVm(state: VamuxContext, msgId: string) {
  const msg = getMsg(state, msgId);
  return {
    isPinned: msg?.msgPropPin?.isPin ?? false,
    text: msgTextOf(msg)?.content,
    avatar: getUser(state, msg?.msgBase?.senderId)?.userBase?.userAvatar,
    isSentByMe: isMsgSentByMe(state, msg),
  };
}
