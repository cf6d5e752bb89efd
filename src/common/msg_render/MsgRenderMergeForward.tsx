/*
 * Draws a bundle of forwarded messages as a card with a title and its first lines, and opens the
 * full list on a tap. The messages come from the store in sorted order, and the card and the page
 * it opens use the same list. Each line turns its forwarded message into a UiMsg, so that
 * MsgRender can draw it like any other.
 */
import { useMemo } from "react";
import { nav } from "~/base/nav";
import { plainName } from "~/base/plain_name";
import type { Translate } from "~/base/text";
import { styleToken } from "~/base/token";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import {
  forwardMsgsKnown,
  mergeForwardMsgCompare,
  uiMsgFromForwardMsg,
} from "~/store/messages/merge_forward";
import { MsgCard } from "./MsgCard";
import { MsgRender } from "./MsgRender";
import styles from "./MsgRenderMergeForward.module.css";
import { type MsgContentProps, RenderOptions } from "./render_options";

/**
 * Of six messages the card shows four, and the page still gets all six.
 */
const LINES = 4;

/** The first of several messages that were forwarded as one. A tap shows all of them. */
export function MsgRenderMergeForward({ content, msg, options }: MsgContentProps<"mergeForward">) {
  const { t } = useTranslation("common.msg_render.merge_forward");
  // `toSorted` makes a new array, so the list that belongs to the store keeps its order.
  const forwardMsgList = useStoreSelector(
    (state) => forwardMsgsKnown(state, content).toSorted(mergeForwardMsgCompare),
    [content],
  );
  if (!forwardMsgList?.length) return null;

  // The chat this card stands in, not the one the messages came from, which is `content.chatId`.
  // Without it the card can't be tapped.
  const { chatId = "" } = msg.msgBase ?? {};
  const title = mergeForwardTitle(content, t);
  const open = () =>
    nav.push("/chat/message/mergeForward", { chatId, title, forwardMsgList }, { again: true });
  return (
    <MsgCard
      options={options}
      caption={t("chat_record", "聊天记录")}
      onTap={chatId ? open : undefined}
    >
      <p className={styles.title}>{title}</p>
      {forwardMsgList.slice(0, LINES).map((item) => (
        <p key={item.msgId} className={styles.line}>
          <Line item={item} chatId={content.chatId} />
        </p>
      ))}
    </MsgCard>
  );
}

interface LineProps {
  readonly item: dto.MsgMergeForward_ForwardMsg;
  readonly chatId: string;
}

function Line({ item, chatId }: LineProps) {
  const { t } = useTranslation("common.msg_inline");
  const isAnnouncement = item.msgBase.msgType === dto.MsgType.GROUP_ANNOUNCEMENT;
  // Announcements and texts share a view, so the mark is what tells them apart: "张三: [群公告]" and
  // then the text.
  const mark = isAnnouncement ? t("group_announcement", "[群公告]") : "";
  const prefix = styleToken(`${plainName(item.senderName)}: ${mark}`);
  // Kept between renders, so the conversion runs again only for another item or chat.
  const msg = useMemo(() => uiMsgFromForwardMsg(item, chatId), [item, chatId]);
  return <MsgRender msg={msg} options={new RenderOptions({ inline: true, prefix })} />;
}

/**
 * Only a private chat is named after its people: 张三 and 李四 give "张三与李四的聊天记录". If either name is
 * missing or empty, the title is the plain "聊天记录", not a sentence with a gap.
 */
function mergeForwardTitle({ chatType, titleNameList }: dto.MsgMergeForward, t: Translate): string {
  if (chatType !== dto.ChatType.PRIVATE) return t("group_chat_record", "群聊的聊天记录");
  const [firstUserName, secondUserName] = titleNameList.map(plainName);
  if (!firstUserName || !secondUserName) return t("chat_record", "聊天记录");
  return t("private_chat_record", "{{firstUserName}}与{{secondUserName}}的聊天记录", {
    variables: { firstUserName, secondUserName },
  });
}
