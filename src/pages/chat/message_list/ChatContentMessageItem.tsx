/*
 * Draws the inside of one row: a system notice, or a message with its body and, during selection,
 * a checkbox. `messageItemVm` takes all decisions from the store, and the component turns them
 * into markup and data attributes for the styles. Its props are two strings and a boolean, so
 * `memo` can skip a row when the list is redrawn, and a change to its own message still reaches it
 * through the selector.
 */
import { memo, useId } from "react";
import { MsgSelectToggleAction } from "~/actions/messages/message_page";
import { MsgRender } from "~/common/msg_render/MsgRender";
import { RenderOptions } from "~/common/msg_render/render_options";
import { useStoreSelector } from "~/common/useStoreSelector";
import { JoinRevokeButton } from "~/pages/chat/join_revoke/JoinRevokeButton";
import { ChatContentMessageItemBody } from "~/pages/chat/message_row/ChatContentMessageItemBody";
import { getMsg } from "~/store/entries/lookup";
import { isMsgSentByMe, msgIsSystemNotice } from "~/store/entries/msg_predicates";
import type { VamuxContext } from "~/store/records";
import { UiMsgSelectMode } from "~/store/records/enums";
import { emit } from "~/store/store";
import { CheckMark } from "~/widgets/CheckMark";
import styles from "./ChatContentMessageItem.module.css";

interface ChatContentMessageItemProps {
  readonly chatId: string;
  readonly msgId: string;
  /** It was asked for, and so told from the others for a moment. */
  readonly isJumpTarget: boolean;
}

/** A message or a notice, on the ground that shows whether it is pinned or selected. */
export const ChatContentMessageItem = memo(function ChatContentMessageItem({
  chatId,
  msgId,
  isJumpTarget,
}: ChatContentMessageItemProps) {
  const item = useStoreSelector((state) => messageItemVm(state, msgId), [msgId]);
  // Ties the checkbox to the message body, so that a screen reader names the box by what the
  // message says.
  const bodyId = useId();
  if (!item) return null;
  const { notice, isMyInvitation, isPinned, checked } = item;
  // Undefined and false differ here. False means that the message can be selected but is not, and
  // it gets an empty checkbox; undefined means no checkbox at all. While there is one, the body is
  // inert, so links and buttons in it do not react.
  const isSelecting = checked !== undefined;
  // False becomes undefined below because React then leaves the attribute out. A written "false"
  // would still match a style that asks only whether the attribute exists.
  return (
    <div
      className={notice ? styles.notice : styles.message}
      data-pinned={isPinned || undefined}
      data-selected={checked || undefined}
      data-jump-target={isJumpTarget || undefined}
    >
      {isSelecting && (
        <label className={styles.check}>
          <input
            type="checkbox"
            aria-labelledby={bodyId}
            checked={checked}
            onChange={() => emit(new MsgSelectToggleAction({ msgId }))}
          />
          <CheckMark checked={checked} />
        </label>
      )}
      {notice ? (
        <>
          <MsgRender {...notice} />
          {isMyInvitation && <JoinRevokeButton chatId={chatId} msgId={msgId} />}
        </>
      ) : (
        <div id={bodyId} inert={isSelecting}>
          <ChatContentMessageItemBody chatId={chatId} msgId={msgId} />
        </div>
      )}
    </div>
  );
});

function messageItemVm(state: VamuxContext, msgId: string) {
  // The message may be gone from the store while its row is still listed. The row then stays
  // empty.
  const msg = getMsg(state, msgId);
  if (!msg) return undefined;
  const { selectMode, selectedMsgIdList } = state.uiMessagePage;
  const isNotice = msgIsSystemNotice(msg);
  // An invitation is one's own when a `groupMemberJoin` body names the current user as operator.
  // That adds the revoke button to the notice.
  const body = msg.msgContent?.body;
  // A function, so that options are built for notices alone; an ordinary message is drawn by its
  // body component, which gets just the ids.
  const options = () =>
    new RenderOptions({
      profileId: state.profile.userId,
      isSentByMyself: isMsgSentByMe(state, msg),
    });
  return {
    isPinned: msg.msgPropPin?.isPin ?? false,
    notice: isNotice ? { msg, options: options() } : undefined,
    isMyInvitation:
      body?.case === "groupMemberJoin" && body.value.operatorId === state.profile.userId,
    /** Absent unless messages are being selected, and this is one that can be. */
    checked:
      isNotice || selectMode === UiMsgSelectMode.None
        ? undefined
        : selectedMsgIdList.includes(msgId),
  };
}
