import { memo } from "react";
import { MsgRender } from "~/common/msg_render/MsgRender";
import { RenderOptions } from "~/common/msg_render/render_options";
import { useStoreSelector } from "~/common/useStoreSelector";
import { ChatContentMessageItemBody } from "~/pages/chat/message_row/ChatContentMessageItemBody";
import { getMsg } from "~/store/entries/lookup";
import { isMsgSentByMe, msgIsSystemNotice } from "~/store/entries/msg_predicates";
import type { VamuxContext } from "~/store/records";
import styles from "./ChatContentMessageItem.module.css";

interface ChatContentMessageItemProps {
  readonly chatId: string;
  readonly msgId: string;
  /** It was asked for, and so told from the others for a moment. */
  readonly isJumpTarget: boolean;
}

/** A message or a notice, on the ground that shows whether it is pinned. */
export const ChatContentMessageItem = memo(function ChatContentMessageItem({
  chatId,
  msgId,
  isJumpTarget,
}: ChatContentMessageItemProps) {
  const item = useStoreSelector((state) => messageItemVm(state, msgId), [msgId]);
  if (!item) return null;
  const { notice, isPinned } = item;
  return (
    <div
      className={notice ? styles.notice : styles.message}
      data-pinned={isPinned || undefined}
      data-jump-target={isJumpTarget || undefined}
    >
      {notice ? <MsgRender {...notice} /> : <ChatContentMessageItemBody {...{ chatId, msgId }} />}
    </div>
  );
});

function messageItemVm(state: VamuxContext, msgId: string) {
  const msg = getMsg(state, msgId);
  if (!msg) return undefined;
  const options = () =>
    new RenderOptions({
      profileId: state.profile.userId,
      isSentByMyself: isMsgSentByMe(state, msg),
    });
  return {
    isPinned: msg.msgPropPin?.isPin ?? false,
    notice: msgIsSystemNotice(msg) ? { msg, options: options() } : undefined,
  };
}
