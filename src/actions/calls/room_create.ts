import { untilLoaded } from "~/actions/connected";
import { recentMsgs } from "~/actions/session/recent_msgs";
import { isServerRefusal, throwingApiClient } from "~/api";
import type { RequestOf } from "~/api/procedures";
import { CLOCK_TOLERANCE_MS, serverNowMs } from "~/base/clock";
import { oneByOne } from "~/base/ordered";
import * as dto from "~/dto";
import { roomStayOut } from "./room_leave";

interface LostRoom {
  readonly request: RequestOf<"rtcRoomCreate">;
  readonly sinceMs: number;
}

/** What was asked for and had no answer. The rooms may be there all the same. */
const lost = new Set<LostRoom>();
const inTurn = oneByOne();

/**
 * Makes a room. Only the answer lets this phone in. So a room without one is left as soon as the server can be
 * reached, and before the next is made: its card would bring others to where nobody is.
 */
export async function roomCreate(
  request: RequestOf<"rtcRoomCreate">,
): Promise<dto.RtcRoomCreateResp> {
  await lostRoomsLeave();
  const sinceMs = serverNowMs() - CLOCK_TOLERANCE_MS;
  try {
    return await throwingApiClient.rtcRoomCreate(request);
  } catch (error) {
    if (!isServerRefusal(error)) {
      lost.add({ request, sinceMs });
      void untilLoaded(() => lostRoomsLeave().then(() => true, isServerRefusal))();
    }
    throw error;
  }
}

const lostRoomsLeave = () =>
  inTurn(async () => {
    for (const room of lost) {
      for (const rtcRoomId of await roomsOf(room)) void roomStayOut(rtcRoomId);
      lost.delete(room);
    }
  });

/** My inbox tells of each room that I have made. */
async function roomsOf({ request, sinceMs }: LostRoom): Promise<readonly string[]> {
  const msgs = await recentMsgs(dto.UserInboxTag.RTC, sinceMs);
  return msgs.flatMap((msg) => {
    const body = dto.msgBodyOf(msg);
    if (body?.case !== "rtcRoomCreateNotify") return [];
    const { rtcRoomId, rtcRoomBase } = body.value;
    const isSame =
      rtcRoomBase.rtcRoomType === request.rtcRoomType &&
      rtcRoomBase.rtcRoomName === request.rtcRoomName &&
      rtcRoomBase.chatId === (request.chatId ?? "");
    return isSame ? rtcRoomId : [];
  });
}
