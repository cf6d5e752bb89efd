import { memo } from "react";
import { AvatarImage } from "../../../common/AvatarImage";
import { useStoreSelector } from "../../../common/useStoreSelector";
import { getMsg, getUser } from "../../../store/lookup";
import { msgTextOf } from "../../../store/mention";
import { isMsgSentByMe } from "../../../store/msg_predicates";
import type { VamuxContext } from "../../../store/records";
import styles from "./ChatContentMessageItem.module.css";

/** A message with who wrote it. */
export const ChatContentMessageItem = memo(function ChatContentMessageItem({
  msgId,
}: {
  msgId: string;
}) {
  const row = useStoreSelector((state) => messageItemVm(state, msgId), [msgId]);
  if (!row) return null;
  return (
    <div className={row.isSentByMe ? styles.mine : styles.row}>
      <AvatarImage image={row.avatar} size={40} radius={4} />
      <p className={styles.bubble}>{row.text}</p>
    </div>
  );
});

function messageItemVm(state: VamuxContext, msgId: string) {
  const msg = getMsg(state, msgId);
  return {
    text: msgTextOf(msg)?.content,
    avatar: getUser(state, msg?.msgBase?.senderId)?.userBase?.userAvatar,
    isSentByMe: isMsgSentByMe(state, msg),
  };
}
