import type * as dto from "../../src/dto";
import type { Member } from "./member";

export interface Chat {
  readonly id: string;
  base: dto.ChatBase;
  info: dto.ChatInfo;
  /** By user id. */
  readonly members: Map<string, Membership>;
  /** All messages in order: the one with the sequence id n is entry n - 1. */
  readonly msgs: ChatMsg[];
}

/** A member's own side of a chat. */
export interface Membership {
  readonly chat: Chat;
  readonly member: Member;
  unread: dto.ChatUnread;
}

export interface ChatMsg {
  readonly id: string;
  readonly chat: Chat;
  base: dto.MsgBase;
  content: dto.MsgContent;
  reply?: dto.MsgPropReply;
}
