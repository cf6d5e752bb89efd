import { LiveTimeText } from "~/common/LiveTimeText";
import type * as dto from "~/dto";
import { FoundMsgRow } from "~/widgets/found_msg/FoundMsgRow";
import { useFoundSender } from "./found_sender";

/** A message of the chat, under the name of who wrote it. */
export function MsgSearchResultItem({ found }: { found: dto.MsgSearchResp_Result }) {
  const sender = useFoundSender(found);
  return (
    <FoundMsgRow
      found={found}
      name={sender?.name ?? ""}
      whose="user"
      avatar={sender?.avatar}
      time={<LiveTimeText timestamp={found.msg.msgBase.msgCreatedAt} withTime />}
    />
  );
}
