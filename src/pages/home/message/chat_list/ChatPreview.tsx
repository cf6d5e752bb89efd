/*
 * Draws the second line of a chat's row: the state of sending, the reactions, and then a summary
 * in words. `Summary` takes its opening words from `previewPrefix` and leaves the message itself
 * to `MsgRender`, unless there is no body to show.
 */
import { iconExclamationCircle } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { LoadingIcon } from "~/common/LoadingIcon";
import { MarkupText } from "~/common/markup/MarkupText";
import { MsgRender } from "~/common/msg_render/MsgRender";
import { RenderOptions } from "~/common/msg_render/render_options";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { isMsgRecalled } from "~/store/entries/msg_predicates";
import styles from "./ChatPreview.module.css";
import type { ChatListRowVm } from "./chat_list_row_vm";
import { previewPrefix } from "./preview_prefix";
import { ReactionStrip } from "./ReactionStrip";

/** One line of what is going on in a chat: my draft, or else its latest message. */
export function ChatPreview({ chat }: { chat: ChatListRowVm }) {
  const { t } = useTranslation("home.message.widgets.chat_item");
  const { latestMsg } = chat;
  // Status and reactions belong to the latest message, even while the summary shows a draft
  // instead.
  const msgStatus = latestMsg?.msgBase?.msgStatus;
  return (
    <>
      {msgStatus === dto.MsgStatus.SENDING && <LoadingIcon size={14} />}
      {msgStatus === dto.MsgStatus.SENT_FAILED && (
        <span role="img" aria-label={t("marks.failed", "发送失败")} className={styles.failed}>
          <LmIcon icon={iconExclamationCircle} size={14} />
        </span>
      )}
      {latestMsg && <ReactionStrip msg={latestMsg} />}
      <span className={styles.summary}>
        <Summary chat={chat} />
      </span>
    </>
  );
}

function Summary({ chat }: { chat: ChatListRowVm }) {
  const { t } = useTranslation("home.message.widgets.chat_item");
  const { draft, latestMsg, isSentByMe: isSentByMyself, myUserId: profileId } = chat;
  const prefix = previewPrefix(chat);

  // A draft of unknown type is one that only names the message it replies to, as `draftOf` lets
  // through. It has no body to draw, so the prefix stands alone.
  const isOnlyReply = draft?.msgBase?.msgType === dto.MsgType.UNKNOWN_MSG;
  const msg = chat.removedBy !== undefined || isOnlyReply ? undefined : (draft ?? latestMsg);
  // For a recalled message the prefix names who did it and the text here goes on from there: "bob"
  // in quotes, followed by the words for having recalled a message.
  if (!msg || isMsgRecalled(msg)) {
    const recalled = msg ? t("recalled", "撤回了一条消息") : "";
    return <MarkupText markup={prefix + recalled} maxLines={1} inline />;
  }
  // The prefix is passed on as an option, to be drawn in one line with the message.
  const options = new RenderOptions({ inline: true, prefix, profileId, isSentByMyself });
  return <MsgRender msg={msg} options={options} />;
}
