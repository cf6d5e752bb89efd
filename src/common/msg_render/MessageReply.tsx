/*
 * Draws the quoted message above or inside an answer, with an optional tap on the text and an
 * optional close button. MessageReply looks the message and its sender's name up in the store by
 * id, while MsgQuote takes both from its caller; from there on they share one path. Quoted then
 * picks the words: a fixed phrase for a message that is gone or hidden, a loading text, or the
 * message itself in its inline form.
 */
import { styleToken } from "~/base/token";
import { IconButton } from "~/common/IconButton";
import { iconClose } from "~/common/icons";
import { MarkupText } from "~/common/markup/MarkupText";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { shownUserName } from "~/store/entries/display_name";
import { getChat, getMsg, getUser } from "~/store/entries/lookup";
import type { UiMsg, VamuxContext } from "~/store/records";
import styles from "./MessageReply.module.css";
import { MsgRender } from "./MsgRender";
import { RenderOptions } from "./render_options";

interface MessageReplyProps {
  /** The quoted message. */
  readonly msgId: string;
  readonly onTap?: () => void;
  /** Adds a button that takes the quote away. */
  readonly onClose?: () => void;
}

/** The message that another one answers, in two lines at most. */
export function MessageReply({ msgId, ...taps }: MessageReplyProps) {
  // The selector depends on `msgId`, so it has to be listed for the quote to follow when another
  // message is chosen.
  const quoted = useStoreSelector((state) => quotedVm(state, msgId), [msgId]);
  return <MsgQuote {...quoted} {...taps} />;
}

interface MsgQuoteProps extends Omit<MessageReplyProps, "msgId"> {
  /** Absent while it is loaded. */
  readonly msg?: UiMsg;
  readonly senderName?: string;
}

/** The same for a message that isn't in the store. */
export function MsgQuote({ onTap, onClose, ...quoted }: MsgQuoteProps) {
  const { t } = useTranslation("common");
  return (
    <div className={styles.quote}>
      {onTap ? (
        <button type="button" className={styles.text} onClick={onTap}>
          <Quoted {...quoted} />
        </button>
      ) : (
        <div className={styles.text}>
          <Quoted {...quoted} />
        </div>
      )}
      {onClose && (
        <IconButton
          className={styles.close}
          icon={iconClose}
          size={11}
          label={t("common.close", "关闭")}
          onTap={onClose}
        />
      )}
    </div>
  );
}

/**
 * The order of the checks matters. The status is asked before the loading test, so a deleted,
 * recalled or invisible message gets its phrase even when the sender's name isn't known yet.
 */
function Quoted({ msg, senderName = "" }: MsgQuoteProps) {
  const { t } = useTranslation("pages.chat.widgets.chat_content.message_item.message_reply");
  const status = msg?.msgBase?.msgStatus;
  if (status === dto.MsgStatus.DELETED) return t("reply_deleted", "引用内容已删除");

  // With the name 张三 the line begins "张三: "; without a name it begins with the phrase itself, not
  // with a lone colon.
  const prefix = senderName ? styleToken(`${senderName}: `) : "";
  const summary = (text: string) => <MarkupText markup={prefix + text} maxLines={2} inline />;
  if (status === dto.MsgStatus.RECALLED) return summary(t("reply_recalled", "引用内容已撤回"));
  if (status === dto.MsgStatus.INVISIBLE) return summary(t("reply_invisible", "引用内容不可见"));
  // A message without a sender's name counts as still loading, so that it isn't shown as if nobody
  // had said it.
  if (!msg || !senderName) return t("loading", "加载中...");
  return <MsgRender msg={msg} options={new RenderOptions({ inline: true, maxLine: 2, prefix })} />;
}

/**
 * The chat goes into the name lookup along with the user. For an unknown message both ids are
 * undefined, and `msg` stays absent.
 */
function quotedVm(state: VamuxContext, msgId: string) {
  const msg = getMsg(state, msgId);
  const chat = getChat(state, msg?.msgBase?.chatId);
  return { msg, senderName: shownUserName(getUser(state, msg?.msgBase?.senderId), chat) };
}
