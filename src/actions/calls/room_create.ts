import { defaultApiClient, isServerRefusal, throwingApiClient } from "~/api";
import type { RequestOf } from "~/api/procedures";
import { serverNowMs } from "~/base/clock";
import { listPageSize } from "~/base/list_page";
import * as dto from "~/dto";

interface LostRoom {
  readonly request: RequestOf<"rtcRoomCreate">;
  readonly sinceMs: number;
}

/** The clocks of the server and this device may differ by less. */
const CLOCK_TOLERANCE_MS = 5_000;

/** Of the last try. The room may be there all the same. */
let lost: LostRoom | undefined;

/**
 * Makes a room, and ends the one of a try before whose answer got lost: both would show in the chat, and
 * others come into the wrong one.
 */
export async function roomCreate(
  request: RequestOf<"rtcRoomCreate">,
): Promise<dto.RtcRoomCreateResp> {
  const strays = lost ? await roomsOf(lost) : [];
  lost = undefined;
  const rtcRoomEndReason = dto.RtcRoomEndReason.CANCEL;
  for (const rtcRoomId of strays) {
    void defaultApiClient.rtcRoomLeave({ rtcRoomId, end: true, rtcRoomEndReason });
  }
  const sinceMs = serverNowMs();
  try {
    return await throwingApiClient.rtcRoomCreate(request);
  } catch (error) {
    if (!isServerRefusal(error)) lost = { request, sinceMs };
    throw error;
  }
}

/** My inbox tells of each room that I have made. */
async function roomsOf({ request, sinceMs }: LostRoom): Promise<readonly string[]> {
  const { msgList } = await throwingApiClient.msgPullByUser({
    direction: dto.PullDirection.OLDER,
    inboxTag: dto.UserInboxTag.RTC,
    limit: listPageSize,
  });
  return msgList.flatMap((msg) => {
    const body = dto.msgBodyOf(msg);
    if (body?.case !== "rtcRoomCreateNotify") return [];
    const { rtcRoomId, rtcRoomBase } = body.value;
    const isSame =
      rtcRoomBase.rtcRoomType === request.rtcRoomType &&
      rtcRoomBase.rtcRoomName === request.rtcRoomName &&
      rtcRoomBase.chatId === (request.chatId ?? "");
    const isNew = Number(rtcRoomBase.rtcRoomCreatedAt) >= sinceMs - CLOCK_TOLERANCE_MS;
    return isSame && isNew ? rtcRoomId : [];
  });
}
