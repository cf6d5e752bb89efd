/*
 * Draws one found file as a row with its icon, the highlighted text of the hit, and its size,
 * sender and time below. The sender is looked up in the store, the rest comes with the search
 * result.
 */
import { fileSizeFormat } from "~/base/file_size";
import { plainName } from "~/base/plain_name";
import { FileTypeIcon } from "~/common/FileTypeIcon";
import { HighlightTextView } from "~/common/HighlightTextView";
import { LiveTimeText } from "~/common/LiveTimeText";
import type * as dto from "~/dto";
import { foundMsgOpen } from "~/widgets/found_msg/found_msg_open";
import { NameLines } from "~/widgets/NameLines";
import { TapRow } from "~/widgets/TapRow";
import styles from "./FileSearchResultItem.module.css";
import { useFoundSender } from "./found_sender";

/** A file that was sent. A tap opens the chat where it is. */
export function FileSearchResultItem({ found }: { found: dto.MsgSearchResp_Result }) {
  // Has to stay above the early return, since hooks must run in the same order on each render.
  const sender = useFoundSender(found);
  const { msgContent, msgBase } = found.msg;
  // A hit of another kind gives no row. The check also narrows the body's value to the one that
  // has a file.
  if (msgContent.body.case !== "file") return null;
  const { file } = msgContent.body.value;
  return (
    <TapRow onTap={() => foundMsgOpen(found)}>
      <FileTypeIcon mimeType={file.mime} fileName={plainName(file.filename)} />
      <NameLines
        name={<HighlightTextView highlight={found.highlightText} />}
        detail={
          <span className={styles.facts}>
            <span>{fileSizeFormat(file.size)}</span>
            <span className={styles.sender}>{sender?.name}</span>
            <LiveTimeText timestamp={msgBase.msgCreatedAt} />
          </span>
        }
      />
    </TapRow>
  );
}
