/** The sockets of those who are in a call or meeting, beside their main ones. */
import type { IncomingMessage } from "node:http";
import type { Duplex } from "node:stream";
import { WebSocketServer } from "ws";
import * as dto from "~/dto";
import type { MediaRoom } from "../media/media_room";
import type { Say } from "../media/peer";
import type { Member } from "../world/member";
import { isOver, type Room, type RoomMember } from "../world/room";
import { memberWithToken } from "../world/room_enter";
import { awaitDevice } from "../world/room_leave";
import type { RoomsOutside, World } from "../world/world";
import type { OpenedRequest } from "./envelope";
import { Line } from "./line";
import type { Switchboard } from "./switchboard";

/**
 * Connects the sockets of room members with the media rooms and with the switchboard. A socket is
 * let in by its token and becomes the member's one line; signals that arrive on it go to the media
 * room, other requests to the switchboard. The answer to the establishing request also connects
 * the member to the media room, which is made on first need. In the other direction, the world
 * pushes messages and disconnects members through the same lines.
 */
export const roomSocketPath = "/api/v1/rtc/signal";

export class RoomSockets implements RoomsOutside {
  private readonly upgrades = new WebSocketServer({ noServer: true, maxPayload: 1024 * 1024 });
  private readonly lines = new Map<RoomMember, Line>();
  /**
   * An entry appears with the first member who establishes signalling, and goes when a member is
   * disconnected from a room that is over.
   */
  private readonly mediaRooms = new Map<Room, MediaRoom>();

  constructor(
    private readonly world: World,
    private readonly switchboard: Switchboard,
    private readonly log: (line: string) => void,
  ) {
    // From here on the world reaches this object for its pushes and disconnects; a second instance
    // would take its place.
    world.roomsOutside = this;
  }

  /** Takes a socket in if the token in its address is valid. */
  accept(request: IncomingMessage, stream: Duplex, head: Buffer): void {
    let member: RoomMember;
    try {
      const { searchParams } = new URL(request.url ?? "", "http://server");
      // A missing token is looked up as an empty one, and a throw in here ends in the 401 below.
      member = memberWithToken(this.world, searchParams.get("token") ?? "");
    } catch {
      stream.end("HTTP/1.1 401 Unauthorized\r\nContent-Length: 0\r\nConnection: close\r\n\r\n");
      return;
    }
    this.upgrades.handleUpgrade(request, stream, head, (socket) => {
      const line = new Line(socket, this.switchboard, (opened) =>
        this.answer(member, line, opened),
      );
      // One line for each member: a newer socket replaces the older one. The old socket's "close"
      // event comes only after the map holds the new line.
      this.lines.get(member)?.socket.terminate();
      this.lines.set(member, line);
      clearTimeout(member.waiting);
      socket.on("close", () => {
        // A replaced socket closes late; without this check it would remove its successor and
        // start the wait for a device that is already back.
        if (this.lines.get(member) !== line) return;
        this.lines.delete(member);
        awaitDevice(this.world, member);
      });
    });
  }

  push(member: RoomMember, rtcRoomMsg: dto.RtcRoomMsg): void {
    const line = this.lines.get(member);
    // Nothing is kept for later: a member without a socket misses the message.
    if (!line || this.switchboard.interferenceWith("rtcRoomMsgPush").drop) return;
    const operation = { case: "rtcRoomMsgPushResp", value: { rtcRoomMsg } } as const;
    const contentType = dto.ContentType.RTC_ROOM_MSG_PUSH;
    line.say(dto.make(dto.ResponseSchema, { contentType, content: { operation } }));
  }

  disconnect(member: RoomMember): void {
    const { room } = member;
    const media = this.mediaRooms.get(room);
    media?.disconnect(member.id);
    // The first member disconnected after the end closes the media for the whole room; those after
    // find no entry and skip this. The room must count as over before the call.
    if (isOver(room)) {
      media?.close();
      this.mediaRooms.delete(room);
    }
    const line = this.lines.get(member);
    if (!line) return;
    const { ROOM_CLOSE, PEER_REMOVED } = dto.RtcDisconnectReason;
    const reason = isOver(room) ? ROOM_CLOSE : PEER_REMOVED;
    const action = dto.RtcDisconnectAction.DISCONNECT;
    line.say(signalResponse({ case: "disconnect", value: { reason, action } }));
    // The device closes it when it has read all that; one that doesn't has had its time.
    setTimeout(() => line.socket.close(1000), 1000).unref();
  }

  /** Ends the connections of one member, or all, without a word, as a lost network does. */
  cut(user?: Member): void {
    // The map isn't touched here: each socket's "close" handler removes its line and starts the
    // wait for the device.
    for (const [member, { socket }] of this.lines) {
      if (!user || member.user === user) socket.terminate();
    }
  }

  close(): void {
    for (const media of this.mediaRooms.values()) media.close();
  }

  private async answer(member: RoomMember, line: Line, opened: OpenedRequest) {
    const { operation } = opened.request.content;
    if (operation.case === "rtcSignalReq") {
      // Signals get no answer, and undefined tells the line to send none. One that comes before
      // the media room exists is dropped.
      if (this.switchboard.interferenceWith("rtcSignal").lose) return undefined;
      this.mediaRooms.get(member.room)?.receive(member.id, operation.value.signal);
      return undefined;
    }
    const { login } = member;
    const answer = await this.switchboard.answer(opened, "socket", { login, roomMember: member });
    if (answer && operation.case === "rtcSignalEstablishReq") {
      const media = await this.mediaRoomOf(member.room);
      const { isReconnect, extraParams } = operation.value;
      // The media may speak before the establishing answer is sent; on a new socket the line holds
      // such signals back until then.
      const say: Say = (signal) => line.say(signalResponse(signal));
      media.connect(member.id, say, isReconnect ? extraParams.sid : undefined);
    }
    return answer;
  }

  private async mediaRoomOf(room: Room): Promise<MediaRoom> {
    // Most servers end without a call, and the media server takes its time to load.
    const { MediaRoom } = await import("../media/media_room");
    // Looked up after the import, with no await before the entry is set. Two members who arrive
    // together thus share one media room instead of making two.
    const media = this.mediaRooms.get(room) ?? new MediaRoom(room.id, this.log);
    this.mediaRooms.set(room, media);
    return media;
  }
}

function signalResponse(signal: Parameters<Say>[0]): dto.Response {
  const operation = { case: "rtcSignalResp", value: { signal } } as const;
  return dto.make(dto.ResponseSchema, {
    contentType: dto.ContentType.RTC_SIGNAL,
    content: { operation },
  });
}
