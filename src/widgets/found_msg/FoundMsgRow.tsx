import type { ReactNode } from "react";
import { styleToken } from "~/base/token";
import { AvatarImage } from "~/common/AvatarImage";
import { HighlightSpans } from "~/common/HighlightTextView";
import { MsgRender } from "~/common/msg_render/MsgRender";
import { RenderOptions } from "~/common/msg_render/render_options";
import { scaledFontSize } from "~/common/scale";
import { TextLines } from "~/common/TextLines";
import type * as dto from "~/dto";
import { UiMsg } from "~/store/records";
import { NameLines } from "~/widgets/NameLines";
import { TapRow } from "~/widgets/TapRow";
import styles from "./FoundMsgRow.module.css";
import { foundMsgOpen } from "./found_msg_open";

interface FoundMsgRowProps {
  readonly found: dto.MsgSearchResp_Result;
  readonly whose: "user" | "group";
  readonly avatar?: dto.FileImage;
  readonly name: string;
  readonly badges?: ReactNode;
  readonly time: ReactNode;
  /** Who wrote it, where the row doesn't go by their name. */
  readonly senderName?: string;
  /** Does something else before the chat opens at the message. */
  readonly onTap?: () => void;
}

/** A message that was searched for. A tap opens its chat there. */
export function FoundMsgRow(props: FoundMsgRowProps) {
  const { found, whose, avatar, name, badges, time, senderName, onTap } = props;
  const open = () => {
    onTap?.();
    foundMsgOpen(found);
  };
  return (
    <TapRow onTap={open}>
      <AvatarImage whose={whose} image={avatar} size={scaledFontSize(48)} radius={4} />
      <NameLines
        name={name}
        badges={
          <>
            {badges}
            {found.msg.msgBase.msgCreatedAt > 0n && <time className={styles.time}>{time}</time>}
          </>
        }
        detail={<FoundWords found={found} prefix={senderName ? `${senderName}: ` : ""} />}
      />
    </TapRow>
  );
}

/**
 * The words around what was looked for, which shows also after a long name. Pictures and the like have none:
 * they show as they do in the chat list.
 */
function FoundWords({ found, prefix }: { found: dto.MsgSearchResp_Result; prefix: string }) {
  if (!found.highlightText.text) {
    const options = new RenderOptions({ inline: true, prefix: prefix && styleToken(prefix) });
    return <MsgRender msg={UiMsg.fromMsg(found.msg)} options={options} />;
  }
  return (
    <span className={styles.words}>
      {prefix && <TextLines maxLines={1}>{prefix}</TextLines>}
      <TextLines maxLines={1}>
        <HighlightSpans highlight={found.highlightText} context={Math.max(2, 10 - prefix.length)} />
      </TextLines>
    </span>
  );
}
