/*
 * Shows each sample message twice, as a full chat item and as a short line below it. The samples
 * cover senders with and without a role, messages that are sent, on their way or failed, long
 * text, and empty text.
 */
import * as dto from "~/dto";
import { longName } from "~/gallery/people";
import "~/gallery/talk";
import { MeetingMsg } from "~/store/records";
import { MeetingMsgItem } from "./MeetingMsgItem";
import { MeetingMsgLine } from "./MeetingMsgLine";

const { SENDING, SENT_FAILED, VISIBLE } = dto.MsgStatus;
const rtcRoomBase = dto.make(dto.RtcRoomBaseSchema, { hostId: "ann", coHostIdList: ["max"] });

/**
 * The list key joins sender and status, so no two samples may share both. That is why "me" can
 * appear twice here, once sending and once failed.
 */
const said = [
  ["ann", VISIBLE, "声音清楚吗？"],
  ["max", VISIBLE, `${longName} {{emoji:smile}} https://a.cn`],
  ["me", SENDING, "清楚"],
  ["me", SENT_FAILED, "清".repeat(60)],
  ["nobody", VISIBLE, ""],
] as const;

const msgs = said.map(
  ([rtcRoomSenderId, rtcRoomMsgStatus, content]) =>
    new MeetingMsg({
      rtcRoomSenderId,
      rtcRoomMsgStatus,
      rtcRoomMsgType: dto.MsgType.TEXT,
      rtcRoomMsgContent: dto.make(dto.MsgContentSchema, {
        body: { case: "text", value: { content } },
      }),
    }),
);

export const piece = (
  <ul>
    {msgs.map((msg) => (
      <li key={msg.rtcRoomSenderId + msg.rtcRoomMsgStatus}>
        <MeetingMsgItem msgKey="" msg={msg} rtcRoomBase={rtcRoomBase} onResend={() => {}} />
        <MeetingMsgLine msg={msg} />
      </li>
    ))}
  </ul>
);
