/** The chat of a room. What is said while it is open comes over its socket; all else goes the usual way. */
import { untilLoaded } from "~/actions/connected";
import { throwingApiClient } from "~/api";
import type { ListPage } from "~/base/list_page";
import { logInfo } from "~/base/log";
import { Refusal } from "~/base/refusal";
import * as dto from "~/dto";
import { openRoomWatch, updateUiMeetingPage } from "~/store/calls/open_room";
import {
  ownMsgBuild,
  ownMsgChange,
  ownMsgQueue,
  roomMsgsNewestTake,
  roomMsgsOlderTake,
} from "~/store/calls/room_chat";
import { action } from "~/store/event_bus";
import type { MeetingMsg, VamuxContext, VamuxContextUiMeetingPage } from "~/store/records";
import { currentState, registerReducer } from "~/store/store";
import { sessionEffect } from "~/store/store_effect";

/** What was said before a message in any room that I have been in, the latest first; with 0, the latest. */
export class RoomMsgsLoadAction extends action<
  { rtcRoomId: string; before: bigint; limit?: bigint },
  ListPage<dto.RtcRoomMsg>
>() {}

/** The next older page in the open room. Without `isMore` only makes sure that the newest one is there. */
export class OpenRoomMsgsLoadAction extends action<{ isMore: boolean }, ListPage<never>>() {}

/** Shows a message in the open room's chat and sends it. One that isn't sent says so there. */
export class RoomMsgSendAction extends action<{ text: dto.MsgText }>() {}

/** Sends one that has failed again, from the end of the chat. */
export class RoomMsgResendAction extends action<{ key: string }>() {}

export class RoomMsgsReadAction extends action() {}

/** Keeps what is written in the open room's chat until someone looks at it again. */
export class RoomChatDraftAction extends action<{ text?: dto.MsgText }>() {}

const { LATEST, OLDER } = dto.PullDirection;
const PAGE_SIZE = 50n;
/** From when on a message shows that it is still being sent. */
const SLOW_MS = 1000;

export function roomChatReducersRegister() {
  registerReducer(RoomMsgsLoadAction, async ({ rtcRoomId, before, limit }) => {
    const items = await msgsPull(rtcRoomId, before, limit);
    // The end is where nothing comes any more.
    return { items, hasMore: items.length > 0, next: items.at(-1)?.rtcRoomSeqId };
  });

  registerReducer(OpenRoomMsgsLoadAction, async ({ isMore }) => {
    await newestAwait();
    if (isMore) await olderLoad();
    const next = currentState().uiMeetingPage.meeting?.olderMsgsBefore ?? 0n;
    return { items: [], hasMore: next > 0n, next };
  });

  registerReducer(RoomMsgSendAction, async ({ text: value }) => {
    const content = dto.make(dto.MsgContentSchema, { body: { case: "text", value } });
    await msgSend(ownMsgBuild(currentState().uiMeetingPage, content));
  });

  registerReducer(RoomMsgResendAction, async ({ key }) => {
    const msg = currentState().uiMeetingPage.meeting?.msgById.get(key);
    // The number stays: if only the answer got lost, the server knows the message by it.
    if (msg?.rtcRoomMsgStatus === dto.MsgStatus.SENT_FAILED) await msgSend(msg);
  });

  registerReducer(RoomMsgsReadAction, () =>
    updateUiMeetingPage((page) => page.with({ meeting: page.meeting?.with({ unreadCount: 0n }) })),
  );

  registerReducer(RoomChatDraftAction, ({ text: chatDraft }) =>
    updateUiMeetingPage((page) => page.with({ meeting: page.meeting?.with({ chatDraft }) })),
  );

  sessionEffect(socketOf, (socket) => {
    if (socket) void newestCatchUp();
  });
}

const socketOf = ({ uiMeetingPage }: VamuxContext) => uiMeetingPage.ws;

/** What was said while this phone wasn't connected to the room, or before it came in. */
const newestCatchUp = untilLoaded(async () => {
  try {
    await newestLoad();
    return true;
  } catch (error) {
    logInfo(`the room's chat isn't here yet: ${error}`);
    return false;
  }
});

let newestLoading: Promise<void> | undefined;

/** Whoever needs the chat's newest page first waits for the one on its way, if there is one. */
async function newestAwait(): Promise<void> {
  while (hasToLoad(currentState())) {
    newestLoading ??= newestLoad().finally(() => {
      newestLoading = undefined;
    });
    await newestLoading;
  }
}

function hasToLoad({ uiMeetingPage: { meeting } }: VamuxContext): boolean {
  return meeting !== undefined && meeting.olderMsgsBefore === undefined;
}

async function newestLoad(): Promise<void> {
  const { rtcRoomId } = currentState().uiMeetingPage;
  if (!rtcRoomId) return;
  const change = thisRoomChange();
  const msgs = await msgsPull(rtcRoomId);
  change((page) => roomMsgsNewestTake(page, msgs));
}

async function olderLoad(): Promise<void> {
  const { rtcRoomId, meeting } = currentState().uiMeetingPage;
  if (!rtcRoomId || !meeting?.olderMsgsBefore) return;
  const change = thisRoomChange();
  const msgs = await msgsPull(rtcRoomId, meeting.olderMsgsBefore);
  change((page) => roomMsgsOlderTake(page, msgs));
}

async function msgsPull(
  rtcRoomId: string,
  before = 0n,
  limit = PAGE_SIZE,
): Promise<readonly dto.RtcRoomMsg[]> {
  const direction = before > 0n ? OLDER : LATEST;
  const request = { rtcRoomId, rtcRoomSeqIdBegin: before, limit, direction };
  const { rtcRoomMsgList } = await throwingApiClient.rtcRoomMsgPull(request);
  return rtcRoomMsgList.toSorted((a, b) => (a.rtcRoomSeqId > b.rtcRoomSeqId ? -1 : 1));
}

async function msgSend(msg: MeetingMsg): Promise<void> {
  const { rtcRoomId, meeting } = currentState().uiMeetingPage;
  if (!rtcRoomId || !meeting) throw new Refusal();
  const change = thisRoomChange();
  const { rtcRoomSeqIdClient, rtcRoomMsgType, rtcRoomMsgContent } = msg;
  const changeMsg = (fields: Partial<MeetingMsg>) =>
    change((page) => ownMsgChange(page, String(rtcRoomSeqIdClient), fields));

  change((page) => ownMsgQueue(page, msg));
  const slow = setTimeout(() => changeMsg({ rtcRoomMsgStatus: dto.MsgStatus.SENDING }), SLOW_MS);
  try {
    await newestAwait();
    const request = { rtcRoomId, rtcRoomSeqIdClient, rtcRoomMsgType, rtcRoomMsgContent };
    const { rtcRoomSeqId } = await throwingApiClient.rtcRoomMsgSend(request);
    changeMsg({ rtcRoomSeqId, rtcRoomMsgStatus: dto.MsgStatus.VISIBLE });
  } catch (error) {
    logInfo(`a message of the room's chat isn't sent: ${error}`);
    changeMsg({ rtcRoomMsgStatus: dto.MsgStatus.SENT_FAILED });
  } finally {
    clearTimeout(slow);
  }
}

/** Changes the room that is open now, and does nothing once it isn't. */
function thisRoomChange() {
  const hasClosed = openRoomWatch();
  return (change: (page: VamuxContextUiMeetingPage) => VamuxContextUiMeetingPage) =>
    updateUiMeetingPage((page) => (hasClosed() ? undefined : change(page)));
}
