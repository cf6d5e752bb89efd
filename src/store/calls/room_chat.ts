/** The chat of the open room: what the server has, in its order, and after it mine that is still on its way. */
import { serverNowMs } from "~/base/clock";
import * as dto from "~/dto";
import {
  MeetingMsg,
  MeetingMsgListItem,
  UiMsg,
  type VamuxContextUiMeetingPage,
  type VamuxContextUiMeetingPageMeeting,
} from "~/store/records";
import { meetingMyUserId } from "./room_roles";

type Page = VamuxContextUiMeetingPage;
type Meeting = VamuxContextUiMeetingPageMeeting;

export function meetingMsgFromRtcRoomMsg({
  $typeName: _,
  $unknown: __,
  ...fields
}: dto.RtcRoomMsg): MeetingMsg {
  return new MeetingMsg(fields);
}

/** To be drawn like any other. */
export function uiMsgFromRoomMsg(msg: MeetingMsg, msgId: string): UiMsg {
  return new UiMsg({
    msgId,
    msgBase: dto.make(dto.MsgBaseSchema, {
      msgType: msg.rtcRoomMsgType,
      msgStatus: msg.rtcRoomMsgStatus,
      msgCreatedAt: msg.rtcRoomMsgCreatedAt,
      senderId: msg.rtcRoomSenderId,
    }),
    msgContent: msg.rtcRoomMsgContent,
  });
}

/** News from the server. It may come twice, and in any order. */
export function roomMsgArrive(page: Page, msg: dto.RtcRoomMsg): Page {
  const { meeting } = page;
  if (!meeting) return page;
  const news = meetingMsgFromRtcRoomMsg(msg);
  const unread = isNewsToMe(page, news) ? 1n : 0n;
  return page.with({
    meeting: msgsTake(meeting, [news], BigInt(serverNowMs())).with({
      unreadCount: meeting.unreadCount + unread,
    }),
  });
}

/**
 * The newest page. Older ones stay if they join it: after a long time without connection some between them
 * may be missing, and are asked for again.
 */
export function roomMsgsNewestTake(page: Page, msgs: readonly dto.RtcRoomMsg[]): Page {
  const { meeting } = page;
  if (!meeting) return page;
  const pulled = msgs.map(meetingMsgFromRtcRoomMsg);
  const oldest = oldestOf(pulled);
  const isJoined = oldest !== undefined && meeting.msgById.has(keyOf(meeting, oldest));
  const newest = meeting.msgList.findLast(({ key }) => isConfirmed(meeting, key));
  const newestPlace = newest?.rtcRoomSeqIdClient ?? 0n;
  const hasBegun = meeting.olderMsgsBefore !== undefined;
  const unread = pulled.filter(
    (msg) => hasBegun && placeOf(msg) > newestPlace && isNewsToMe(page, msg),
  );
  const before = isJoined || !oldest ? meeting : msgsDropBefore(meeting, placeOf(oldest));
  return page.with({
    meeting: msgsTake(before, pulled).with({
      olderMsgsBefore: isJoined ? meeting.olderMsgsBefore : (oldest?.rtcRoomSeqId ?? 0n),
      unreadCount: meeting.unreadCount + BigInt(unread.length),
    }),
  });
}

/** The page before all that is here. An empty one says that there is nothing more. */
export function roomMsgsOlderTake(page: Page, msgs: readonly dto.RtcRoomMsg[]): Page {
  const { meeting } = page;
  if (!meeting) return page;
  const pulled = msgs.map(meetingMsgFromRtcRoomMsg);
  const olderMsgsBefore = oldestOf(pulled)?.rtcRoomSeqId ?? 0n;
  return page.with({ meeting: msgsTake(meeting, pulled).with({ olderMsgsBefore }) });
}

/** A message of mine that isn't sent yet. Its number tells it from all others that I have written. */
export function ownMsgBuild(page: Page, content: dto.MsgContent): MeetingMsg {
  return new MeetingMsg({
    rtcRoomSeqIdClient: nextOwnPlace(page.meeting),
    rtcRoomMsgType: dto.msgTypeOf(content.body.case),
    rtcRoomMsgStatus: dto.MsgStatus.VISIBLE,
    rtcRoomMsgContent: content,
    rtcRoomSenderId: meetingMyUserId(page) ?? "",
  });
}

/** Puts it at the end of the chat, also once more when it has failed. */
export function ownMsgQueue(page: Page, msg: MeetingMsg): Page {
  const { meeting } = page;
  if (!meeting) return page;
  const key = String(msg.rtcRoomSeqIdClient);
  const time = BigInt(serverNowMs());
  const item = { key, time, comeAt: time, rtcRoomSeqIdClient: nextOwnPlace(meeting) };
  const queued = { rtcRoomMsgStatus: dto.MsgStatus.VISIBLE, rtcRoomMsgCreatedAt: time };
  return page.with({
    meeting: meeting.with({
      msgById: meeting.msgById.set(key, msg.with(queued)),
      msgList: meeting.msgList
        .filter((other) => other.key !== key)
        .push(new MeetingMsgListItem(item)),
    }),
  });
}

/** What became of it, unless the server has it: then its own copy is right. */
export function ownMsgChange(page: Page, key: string, change: Partial<MeetingMsg>): Page {
  const { meeting } = page;
  const msg = meeting?.msgById.get(key);
  if (!meeting || !msg || msg.rtcRoomSeqId > 0n) return page;
  const changed = msg.with(change);
  if (changed.rtcRoomSeqId > 0n) return page.with({ meeting: msgsTake(meeting, [changed]) });
  return page.with({ meeting: meeting.with({ msgById: meeting.msgById.set(key, changed) }) });
}

/** By the clock: the server counts from 1, so these stand after all that it has. */
function nextOwnPlace(meeting: Meeting | undefined): bigint {
  const last = meeting?.msgList.last()?.rtcRoomSeqIdClient ?? 0n;
  const now = BigInt(serverNowMs()) * 1000n;
  return last < now ? now : last + 1n;
}

const placeOf = ({ rtcRoomSeqId }: MeetingMsg) => rtcRoomSeqId * 1000n;

/** Senders give their numbers without knowing each other's. Only of mine this phone knows them. */
function keyOf({ msgById }: Meeting, msg: MeetingMsg): string {
  const ownKey = String(msg.rtcRoomSeqIdClient);
  const isOwn = msgById.get(ownKey)?.rtcRoomSenderId === msg.rtcRoomSenderId;
  return isOwn ? ownKey : String(placeOf(msg));
}

function isConfirmed({ msgById }: Meeting, key: string): boolean {
  return (msgById.get(key)?.rtcRoomSeqId ?? 0n) > 0n;
}

function isNewsToMe(page: Page, msg: MeetingMsg): boolean {
  const { meeting } = page;
  const isKnown = meeting?.msgById.has(keyOf(meeting, msg));
  return !isKnown && msg.rtcRoomSenderId !== meetingMyUserId(page);
}

function oldestOf(msgs: readonly MeetingMsg[]): MeetingMsg | undefined {
  return msgs.toSorted((a, b) => (a.rtcRoomSeqId < b.rtcRoomSeqId ? -1 : 1))[0];
}

/** Messages that the server has, in place of what stood here for them. */
function msgsTake(meeting: Meeting, msgs: readonly MeetingMsg[], comeAt?: bigint): Meeting {
  const news = new Map<string, MeetingMsgListItem>();
  const msgById = meeting.msgById.withMutations((all) => {
    for (const msg of msgs) {
      const key = keyOf(meeting, msg);
      if (!isConfirmed(meeting, key)) {
        const time = msg.rtcRoomMsgCreatedAt;
        const item = { key, time, comeAt: comeAt ?? time, rtcRoomSeqIdClient: placeOf(msg) };
        news.set(key, new MeetingMsgListItem(item));
      }
      all.set(key, msg);
    }
  });
  if (news.size === 0) return meeting.with({ msgById });
  const msgList = meeting.msgList
    .filter(({ key }) => !news.has(key))
    .concat(news.values())
    .sortBy(({ rtcRoomSeqIdClient }) => rtcRoomSeqIdClient);
  return meeting.with({ msgById, msgList });
}

function msgsDropBefore(meeting: Meeting, place: bigint): Meeting {
  const isBefore = (item: MeetingMsgListItem) => item.rtcRoomSeqIdClient < place;
  return meeting.with({
    msgById: meeting.msgById.deleteAll(meeting.msgList.filter(isBefore).map(({ key }) => key)),
    msgList: meeting.msgList.filterNot(isBefore),
  });
}
