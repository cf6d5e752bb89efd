/** Links that the app asks the server about, such as those in QR codes. */
import type { ServerResponse } from "node:http";
import { isMeeting, isOver, meetingLinkPath } from "../world/room";
import type { World } from "../world/world";

/** False for other paths. */
export function answerAppLink(path: string, response: ServerResponse, world: World): boolean {
  if (!path.startsWith("/app/")) return false;
  response.setHeader("Content-Type", "application/json");
  response.end(JSON.stringify(answerTo(path, world)));
  return true;
}

/** What the link stands for, in the words of the app. */
function answerTo(path: string, world: World): object {
  const key = path.split("/").at(-1) ?? "";
  if (path.startsWith(meetingLinkPath)) return meetingWithNumber(key, world);
  if (world.waitingLogins.has(key)) return found("USER_LOGIN_QR_CODE_URL", { session: key });
  const share = world.shares.get(key);
  if (!share) return { code: 1, msg: "链接已失效" };
  return found("msgs" in share.what ? "GROUP_SHARE_URL" : "USER_SHARE_URL", { session: key });
}

function meetingWithNumber(number: string, world: World): object {
  const rooms = [...world.rooms.values()].filter(isMeeting);
  const room = rooms.find(({ base }) => base.rtcRoomNumberId === number);
  if (!room) return { code: 1, msg: "链接已失效" };
  if (isOver(room)) return { code: 1, msg: "会议已结束" };
  return found("RTC_ROOM_JOIN_URL", { rtc_room_number_id: number });
}

function found(contentType: string, content: object): object {
  return { code: 0, data: { content_type: contentType, content } };
}
