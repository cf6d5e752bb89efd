/*
 * Draws one chat message and hands its reaction chips down through ReactionsContext, so that
 * whichever outline is drawn around the content can place them. Kinds that bring an outline of
 * their own are left as they are, and the others go into a MsgBubble. A recalled message loses its
 * content to a short notice, which gets the plain bubble whatever its kind was. For a while the
 * sender of a text finds a button in that notice, and a tap on it sends the old content to the
 * editor through a store action.
 */
import { EditingMsgUpdateAction } from "~/actions/messages/message_page";
import { useDeadlineRefresh } from "~/common/useDeadlineRefresh";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { isMsgRecalled } from "~/store/entries/msg_predicates";
import { msgTraitsOf } from "~/store/messages/msg_kinds";
import { UiEditingMsg, type UiMsg } from "~/store/records";
import { emit } from "~/store/store";
import styles from "./ChatContentMessageContent.module.css";
import { MsgBubble } from "./MsgBubble";
import { MsgRender } from "./MsgRender";
import { ReactionChips } from "./ReactionChips";
import { ReactionsContext } from "./reactions";
import type { MsgRendererProps } from "./render_options";

interface ChatContentMessageContentProps extends MsgRendererProps {
  /** Adds my reaction or takes it back. */
  readonly onReactionTap?: (emojiId: string) => void;
}

/** A message in its outline, with the reactions to it. */
export function ChatContentMessageContent(props: ChatContentMessageContentProps) {
  const { msg, options, onReactionTap } = props;
  const { profileId, isSentByMyself } = options;
  const isRecalled = isMsgRecalled(msg);
  const content = isRecalled ? (
    <RecalledNotice msg={msg} isSentByMyself={isSentByMyself} />
  ) : (
    <MsgRender msg={msg} options={options} />
  );
  // Without reactions the context value is `false`, not an element with an empty list:
  // MsgMediaFrame takes a truthy value as the sign to put a bubble around a picture.
  const hasReactions = (msg.msgPropReaction?.reactionList.length ?? 0) > 0;
  return (
    <ReactionsContext
      value={
        hasReactions && <ReactionChips msg={msg} profileId={profileId} onTap={onReactionTap} />
      }
    >
      {msgTraitsOf(msg).traits.hasOutline && !isRecalled ? (
        content
      ) : (
        <MsgBubble isMine={isSentByMyself}>{content}</MsgBubble>
      )}
    </ReactionsContext>
  );
}

/**
 * Five minutes, as a bigint because `msgCreatedAt` is one and the two are added.
 */
const RE_EDIT_MS = 300_000n;

interface RecalledNoticeProps {
  readonly msg: UiMsg;
  readonly isSentByMyself: boolean;
}

/** Who recalled a text can write it anew for a few minutes. */
function RecalledNotice({ msg, isSentByMyself }: RecalledNoticeProps) {
  const { t } = useTranslation("pages.chat.widgets.chat_content_message_content");
  const { msgType, msgCreatedAt = 0n } = msg.msgBase ?? {};
  const isText = msgType === dto.MsgType.TEXT || msgType === dto.MsgType.GROUP_ANNOUNCEMENT;
  // The time runs from the sending, not from the recall: a text created at 1_000_000n can be
  // edited again until 1_300_000n, however late it was recalled. Without `msgBase` there is no
  // type, so `isText` is false and no deadline is set.
  const canReEdit = useDeadlineRefresh(
    isSentByMyself && isText ? msgCreatedAt + RE_EDIT_MS : undefined,
  );
  return (
    <span className={styles.recalled}>
      {t("recalled", "撤回了一条消息")}
      {canReEdit && (
        <button type="button" className={styles.reEdit} onClick={() => reEdit(msg)}>
          {t("recalled.re_edit", "重新编辑 >")}
        </button>
      )}
    </span>
  );
}

/**
 * The update ignores what the editor held before, so the recalled message takes its place. An
 * empty `replyMsgId` becomes undefined, which means no quote.
 */
function reEdit({ msgBase, msgContent, msgPropReply, uploadList }: UiMsg): void {
  const editingMsg = new UiEditingMsg({
    msgType: msgBase?.msgType,
    msgContent,
    replyMsgId: msgPropReply?.replyMsgId || undefined,
    uploadList,
  });
  emit(new EditingMsgUpdateAction({ update: () => editingMsg }));
}
