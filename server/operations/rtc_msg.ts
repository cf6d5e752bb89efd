/*
 * Sends and pages through the written messages of a room. Sending needs an open room and a member
 * with the caller's login; reading needs only that the user has taken part, from whichever login.
 * What was sent is remembered on the room member, so a repeat gets the first sequence id back.
 */
import * as dto from "~/dto";
import type { Operations } from "../operation";
import { Refusal } from "../refusal";
import { filledIn } from "../world/filled_in";
import { pull } from "../world/paging";
import { hasTakenPart, isManager, memberOf } from "../world/room";
import { tellRoom } from "../world/room_change";
import { openRoomWithId, roomWithId } from "./rtc_room";

const { TEXT, IMAGE, STICKER } = dto.MsgType;
/**
 * Used both to refuse other types on sending and to keep them out of the pages read from
 * room.msgs.
 */
const isWritten = (type: dto.MsgType) => [TEXT, IMAGE, STICKER].includes(type);

/** The chat of a room, which whoever was there can still read when it is over. */
export const rtcMsgOperations = {
  rtcRoomMsgSend({ world, me, login }, { rtcRoomId, rtcRoomSeqIdClient, rtcRoomMsgContent }) {
    const room = openRoomWithId(world, rtcRoomId);
    const sender = memberOf(room, login);
    // A device sends a message again when it has lost the answer.
    const known = sender.sent.get(rtcRoomSeqIdClient);
    if (known) return { rtcRoomSeqId: known, rtcRoomSeqIdClient };

    const { body } = rtcRoomMsgContent;
    // The type is derived from the case of the body, so it cannot contradict the content.
    if (!isWritten(dto.msgTypeOf(body.case))) throw new Refusal("不能发送此类消息");
    // Switching the chat off silences ordinary members, not managers.
    if (!room.info.allowChat && !isManager(room, me)) throw new Refusal("仅主持人可以聊天");
    const about = { sender, rtcRoomSeqIdClient };
    const { rtcRoomSeqId } = tellRoom(world, room, filledIn(world, me, body), about);
    // Only a client id that is set is stored, so sends without one each go out.
    if (rtcRoomSeqIdClient) sender.sent.set(rtcRoomSeqIdClient, rtcRoomSeqId);
    return { rtcRoomSeqId, rtcRoomSeqIdClient };
  },

  rtcRoomMsgPull({ world, me }, { rtcRoomId, rtcRoomSeqIdBegin: begin, limit, direction }) {
    const room = roomWithId(world, rtcRoomId);
    if (!hasTakenPart(room, me)) throw new Refusal("你未参加此会议");
    const { items, hasMore, nextBegin } = pull(
      room.msgs,
      { begin, limit, direction },
      ({ rtcRoomMsgType }) => isWritten(rtcRoomMsgType),
    );
    return {
      rtcRoomMsgList: items,
      size: BigInt(items.length),
      hasMore,
      rtcRoomSeqIdNextBegin: nextBegin,
    };
  },
} satisfies Operations;
