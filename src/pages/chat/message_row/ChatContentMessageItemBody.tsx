/*
 * Draws one message with its avatar, sender, quote, pin line, time and delivery status, and
 * answers the touches on it. messageRowVm gathers from the store what the row shows, so a change
 * there draws it again. Taps and long presses ask for the rights afresh when they happen, then
 * open something or emit an action. Only the shown time is kept in the component itself.
 */
import { memo, useMemo, useRef, useState } from "react";
import { MsgMediaGalleryOpenAction } from "~/actions/media/media_gallery";
import { MsgJumpAction } from "~/actions/messages/msg_paging";
import { MsgReactionAction } from "~/actions/messages/msg_reaction";
import { LiveTimeText } from "~/common/LiveTimeText";
import { ChatContentMessageContent } from "~/common/msg_render/ChatContentMessageContent";
import { MessageReply } from "~/common/msg_render/MessageReply";
import { RenderOptions } from "~/common/msg_render/render_options";
import { useDoubleTap } from "~/common/useDoubleTap";
import { useLongPress } from "~/common/useLongPress";
import { useStoreSelector } from "~/common/useStoreSelector";
import { messageMenuShow } from "~/pages/chat/message_menu/MessagePopMenu";
import { messageMenu, openMessageDetail } from "~/pages/chat/message_menu/message_menu";
import { msgRights } from "~/pages/chat/message_menu/msg_rights";
import { isMsgRecalled } from "~/store/entries/msg_predicates";
import type { UiMsg } from "~/store/records";
import { currentState, emit } from "~/store/store";
import { meetingCardJoin } from "~/widgets/call/meeting_sheet";
import { groupCardJoin } from "~/widgets/group_join/join_group";
import { MsgRow } from "~/widgets/msg_row/MsgRow";
import { MsgSenderLine } from "~/widgets/msg_row/MsgSenderLine";
import styles from "./ChatContentMessageItemBody.module.css";
import { MsgDeliveryStatus } from "./MsgDeliveryStatus";
import { MsgPinLine } from "./MsgPinLine";
import { MsgSenderAvatar } from "./MsgSenderAvatar";
import { messageRowVm } from "./message_row_vm";

interface ChatContentMessageItemBodyProps {
  readonly chatId: string;
  readonly msgId: string;
}

/** A message of the open chat with all that belongs to it, but for system notices. */
export const ChatContentMessageItemBody = memo(function ChatContentMessageItemBody({
  chatId,
  msgId,
}: ChatContentMessageItemBodyProps) {
  const row = useStoreSelector((state) => messageRowVm(state, chatId, msgId), [chatId, msgId]);
  const { profileId, isSentByMe: isSentByMyself } = row ?? {};
  // The same object is kept until the profile or the sender's side changes, so that the content
  // isn't given new options at each render. The three handlers are defined outside the component
  // and never change, which is why they aren't among the dependencies.
  const options = useMemo(
    () =>
      new RenderOptions({
        profileId,
        isSentByMyself,
        onClickImage: openGallery,
        onGroupCard: groupCardJoin,
        onMeetingCard: meetingCardJoin,
      }),
    [profileId, isSentByMyself],
  );
  const toggleReaction = (emojiId: string) => emit(new MsgReactionAction({ msgId, emojiId }));
  const [isTimeShown, setTimeShown] = useState(false);
  const bubble = useRef<HTMLDivElement>(null);
  const tap = useDoubleTap(({ target }) => {
    // The whole row listens, so the target tells whether the bubble itself was hit. Copy stands
    // for a readable text: on a voice message or a recalled one it is false, and the time is shown
    // or hidden instead, as it is beside the bubble.
    const isOnText =
      row && bubble.current?.contains(target as Node) && msgRights(currentState(), row.msg).copy;
    if (isOnText) openMessageDetail(msgId);
    else setTimeShown(!isTimeShown);
  });
  const press = useLongPress((at) => {
    // The bubble is measured below at the moment of the press, since scrolling moves it, and there
    // is nothing to measure until it has been drawn.
    if (!row || !bubble.current) return;
    const { entries, canReact } = messageMenu(currentState(), row.msg);
    // Choosing an emoji in the menu and tapping a reaction on the message run the same function.
    // Without the right to react, the menu gets no handler at all.
    const onReaction = canReact ? toggleReaction : undefined;
    messageMenuShow(at, bubble.current.getBoundingClientRect(), { entries, onReaction });
  });
  // This return has to stay below all hooks: React needs the same hooks in the same order at each
  // render, also when the message leaves the store and row becomes undefined.
  if (!row) return null;

  const { msg } = row;
  // Zero stands for a time not known, and the time line below is left out for it.
  const { msgCreatedAt = 0n } = msg.msgBase ?? {};
  // A recalled message no longer shows what it quoted, though its pin line stays as long as it is
  // marked.
  const quotedId = isMsgRecalled(msg) ? undefined : msg.msgPropReply?.replyMsgId;
  return (
    <MsgRow
      isMirrored={row.isMirrored}
      onClick={tap}
      avatar={
        <MsgSenderAvatar
          chatId={chatId}
          senderId={msg.msgBase?.senderId}
          picture={row.sender?.userAvatar}
          isAwaited={row.isSenderAwaited}
          name={row.senderName}
          isNameShown={row.isNameShown}
        />
      }
      sender={row.isNameShown && <MsgSenderLine name={row.senderName} sender={row.sender} />}
      below={
        <>
          {quotedId && (
            <div className={styles.below}>
              <MessageReply
                msgId={quotedId}
                onTap={() => emit(new MsgJumpAction({ chatId, msgId: quotedId }))}
              />
            </div>
          )}
          {msg.msgPropPin?.isPin && <MsgPinLine row={row} chatId={chatId} />}
          {isTimeShown && msgCreatedAt > 0n && (
            <p className={styles.time}>
              <LiveTimeText timestamp={msgCreatedAt} withTime />
            </p>
          )}
        </>
      }
    >
      <div ref={bubble} {...press}>
        <ChatContentMessageContent msg={msg} options={options} onReactionTap={toggleReaction} />
      </div>
      <MsgDeliveryStatus row={row} />
    </MsgRow>
  );
});

/**
 * Being outside the component, it is the same function at each render, which the memo of the
 * options relies on.
 */
function openGallery({ msgId }: UiMsg, offset: number): void {
  emit(new MsgMediaGalleryOpenAction({ msgId, offset }));
}
