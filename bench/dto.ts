/*
 * Times the decoding of one response with 200 text messages, by the app's own dto.decode and, as
 * the floor, by fromBinary of the protobuf runtime. Both read the same bytes with the same schema,
 * so the difference lies in the decoders.
 */
import { fromBinary } from "@bufbuild/protobuf";
import * as dto from "~/dto";
import type { Bench, Figure } from "./tools/bench";

/** Frozen messages with all their defaults, next to what the protocol's runtime makes of the bytes. */
export default async function* decoding(bench: Bench): AsyncIterable<Figure> {
  // The messages differ as in a group chat: index 8 gets chatSeqId 9 and a sender ending in b1, as
  // seven senders take turns.
  const msgList = Array.from({ length: 200 }, (_, index) => ({
    msgId: `66f1c0a2e4b0${index}`,
    msgBase: {
      msgBaseVersion: 1n,
      msgIdClient: `m1x8k2p0${index}`,
      msgType: dto.MsgType.TEXT,
      msgCreatedAt: 1_767_225_600_000n + BigInt(index),
      chatId: "66f1c0a2e4b0aa",
      chatSeqId: BigInt(index + 1),
      senderId: `66f1c0a2e4b0b${index % 7}`,
      isCountUnread: true,
    },
    msgContent: {
      msgContentVersion: 1n,
      body: { case: "text", value: { content: "下午三点在二楼会议室讨论新版本的计划" } },
    } as const,
    msgPropRead: { msgPropReadVersion: 1n, userReadCount: 3n, userTotalCount: 7n },
  }));
  const bytes = dto.encode(dto.make(dto.MsgPullByChatRespSchema, { msgList }));
  yield {
    name: "decode 200 messages",
    value: bench.medianMs(() => dto.decode(dto.MsgPullByChatRespSchema, bytes)),
    unit: "ms",
    floor: bench.medianMs(() => fromBinary(dto.MsgPullByChatRespSchema, bytes)),
  };
}
