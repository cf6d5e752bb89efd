import * as dto from "../../src/dto";
import { Refusal } from "../refusal";
import type { Chat, ChatMsg, Membership } from "./chat";
import type { Token } from "./login";
import type { Member } from "./member";

/** Hears of everything that is pushed to a member. */
export type PushListener = (member: Member, push: dto.MsgPushByUserResp) => void;

/** All that the server knows. It lives in memory and ends with the process. */
export class World {
  readonly members = new Map<string, Member>();
  readonly chats = new Map<string, Chat>();
  readonly msgs = new Map<string, ChatMsg>();
  readonly tokens = new Map<string, Token>();
  onPush: PushListener = () => {};

  /** Milliseconds since the epoch. Whoever writes history turns it back. */
  now: () => number = Date.now;

  private lastId = 10_000_000;
  private lastVersion = 0n;

  /** All ids have the same length, so that they compare alike as texts and as numbers. */
  newId(): string {
    return String(++this.lastId);
  }

  /** Higher than every version before it, whatever it counts; never 0. */
  newVersion(): bigint {
    return ++this.lastVersion;
  }

  nowMs(): bigint {
    return BigInt(this.now());
  }

  member(id: string): Member {
    return found(this.members.get(id), "成员不存在");
  }

  /** The member's side of a chat; to all others the chat doesn't exist. */
  membership(me: Member, chatId: string): Membership {
    return found(me.chats.get(chatId), "会话不存在");
  }

  /** A message that the member may see. */
  msgFor(me: Member, msgId: string): ChatMsg {
    const msg = this.msgs.get(msgId);
    return found(msg && me.chats.has(msg.chat.id) ? msg : undefined, "消息不存在");
  }

  /** Puts a message into the member's inbox and sends it to all the member's devices. */
  push(member: Member, msg: dto.Msg): void {
    const userSeqId = BigInt(member.inbox.push(msg));
    this.onPush(member, dto.make(dto.MsgPushByUserRespSchema, { msg, userSeqId }));
  }
}

function found<T>(value: T | undefined, otherwise: string): T {
  if (value === undefined) throw new Refusal(otherwise);
  return value;
}
