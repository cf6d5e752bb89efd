/*
 * Shows rows for found messages: two with a highlighted text, under a user and a group, and one
 * for a picture that has no words to highlight.
 */
import * as dto from "~/dto";
import { avatar, longName } from "~/gallery/people";
import { FoundMsgRow } from "./FoundMsgRow";

/**
 * The creation time is 1 because FoundMsgRow hides the time at 0. An empty `text` gets no
 * positions and sends the row to MsgRender instead of the highlighted words.
 */
const found = (text: string, begin: number, body?: dto.MsgContent["body"]) =>
  dto.make(dto.MsgSearchResp_ResultSchema, {
    msg: { msgBase: { msgCreatedAt: 1n }, msgContent: { body } },
    highlightText: { text, positionList: text ? [{ begin: BigInt(begin), length: 2n }] : [] },
  });
const image = { case: "image", value: dto.emptyOf(dto.MsgImageSchema) } as const;
/**
 * The looked-for word "周报" begins at index 24 and is 2 long, matching the fixed length in `found`.
 */
const report = "上周的会议纪要、任务的进度和下周的安排都写在这份周报里了，请大家看一看";

export const piece = (
  <>
    <FoundMsgRow
      found={found(report, report.indexOf("周报"))}
      whose="user"
      avatar={avatar}
      name={longName}
      time="2025年12月31日 15:30"
      senderName="李四"
    />
    <FoundMsgRow
      found={found(report, report.indexOf("周报"))}
      whose="group"
      name="李四"
      time="12:30"
      senderName={longName}
    />
    <FoundMsgRow
      whose="group"
      found={found("", 0, image)}
      name="李四"
      time="12:30"
      senderName={longName}
    />
  </>
);
