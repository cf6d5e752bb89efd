/*
 * Draws one forwarded message: avatar, sender, time, content and, if it answered another, the
 * quoted message. The forwarded copy and its quote are both turned into a `UiMsg`, so that the
 * ordinary message components can draw them. The name comes from the copy, while the avatar comes
 * from the user entry in the store, which may be absent.
 */
import { useMemo, useState } from "react";
import { plainName } from "~/base/plain_name";
import { AvatarImage } from "~/common/AvatarImage";
import { LiveTimeText } from "~/common/LiveTimeText";
import { ChatContentMessageContent } from "~/common/msg_render/ChatContentMessageContent";
import { MsgQuote } from "~/common/msg_render/MessageReply";
import type { RenderOptions } from "~/common/msg_render/render_options";
import { scaledSize } from "~/common/scale";
import { UserCardTap } from "~/common/UserCardTap";
import { useDoubleTap } from "~/common/useDoubleTap";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { getUser } from "~/store/entries/lookup";
import { uiMsgFromForwardMsg } from "~/store/messages/merge_forward";
import { MsgSenderLine } from "~/widgets/msg_row/MsgSenderLine";
import styles from "./MergeForwardMsgItem.module.css";

interface MergeForwardMsgItemProps {
  readonly item: dto.MsgMergeForward_ForwardMsg;
  readonly chatId: string;
  readonly options: RenderOptions;
}

/** One of the forwarded messages, with who wrote it and when. Two quick taps show the date. */
export function MergeForwardMsgItem({ item, chatId, options }: MergeForwardMsgItemProps) {
  const { senderId, msgCreatedAt } = item.msgBase;
  const senderName = plainName(item.senderName);
  // Undefined while the store has no such user. The row then has no avatar image and hands no user
  // id to `UserCardTap`, but the name is still shown, since it comes from the item.
  const sender = useStoreSelector((state) => getUser(state, senderId)?.userBase, [senderId]);
  const msg = useForwardedMsg(item, chatId);
  const [isDateShown, setDateShown] = useState(false);
  // Flips the current state, so the next double tap goes back to the first form of the time.
  const toggleDate = useDoubleTap(() => setDateShown(!isDateShown));
  return (
    // biome-ignore lint/a11y: the time is there for everybody
    <div className={styles.row} onClick={toggleDate}>
      <UserCardTap userId={sender && senderId} chatId={chatId}>
        <AvatarImage
          whose="user"
          image={sender?.userAvatar}
          size={scaledSize(40)}
          radius={4}
          alt={senderName}
        />
      </UserCardTap>
      <div className={styles.column}>
        <div className={styles.head}>
          <MsgSenderLine name={senderName} sender={sender} />
          <span className={styles.time}>
            <LiveTimeText timestamp={msgCreatedAt} withTime dateOnly={isDateShown} />
          </span>
        </div>
        <div className={styles.content}>
          <ChatContentMessageContent msg={msg} options={options} />
        </div>
        {dto.isSet(item, "msgReply") && (
          <div className={styles.below}>
            <MsgQuote
              msg={uiMsgFromForwardMsg(item.msgReply, chatId)}
              senderName={plainName(item.msgReply.senderName)}
            />
          </div>
        )}
      </div>
    </div>
  );
}

/** The server hides what was forwarded again and again. */
function useForwardedMsg(item: dto.MsgMergeForward_ForwardMsg, chatId: string) {
  const { t } = useTranslation("common.msg_render.merge_forward");
  // Keeps the same message object when the row is redrawn for another reason, such as the date
  // being toggled. `t` is among the dependencies because the hidden text is part of the result.
  return useMemo(() => {
    const msg = uiMsgFromForwardMsg(item, chatId);
    // Messages that are not too deep pass through unchanged.
    if (!item.isTooDeep) return msg;
    const content = t(
      "forward_hidden_for_too_deep",
      "[此消息为转发消息，因转发层数过多，内容已被隐藏]",
    );
    // Type and body have to change together, since both say what kind of message this is. The
    // other fields stay as they were converted, and a message without a `msgBase` remains without
    // one.
    return msg.with({
      msgBase: msg.msgBase && dto.change(msg.msgBase, { msgType: dto.MsgType.TEXT }),
      msgContent: dto.make(dto.MsgContentSchema, { body: { case: "text", value: { content } } }),
    });
  }, [item, chatId, t]);
}
