import * as dto from "~/dto";
import { Refusal } from "../refusal";
import type { Chat, Membership } from "./chat";
import type { SentCode } from "./codes";
import type { Department } from "./department";
import type { DriveNode } from "./drive";
import { FileStore } from "./files";
import type { Login, Token, WaitingLogin } from "./login";
import type { Member } from "./member";
import { type ChatMsg, isVisible, type MsgBody } from "./msg";
import type { Room, RoomMember, RoomToken } from "./room";
import type { Share } from "./shares";

/** By this every client knows its own organisation; whoever has another id is from outside. */
export const ownOrgId = "0";

/** What the outside does with what happens in the world. */
export interface Outside {
  push(member: Member, push: { msg: dto.Msg; userSeqId: bigint; isMute: boolean }): void;
  /** The login has ended. */
  disconnect(login: Login): void;
  /** A text for someone's phone or mailbox. */
  deliver(address: string, text: string): void;
}

/** The same for what happens in the rooms of calls and meetings. */
export interface RoomsOutside {
  /** Only to those who are inside. */
  push(member: RoomMember, msg: dto.RtcRoomMsg): void;
  /** The member isn't inside any more. */
  disconnect(member: RoomMember): void;
}

export interface WorldSettings {
  /** How clients hash passwords before they send them. */
  readonly passwordHashAlgorithm: string;
  readonly passwordHashSalt: string;
  /** How long a call rings, and waits for a device that is lost. */
  readonly callPatienceMs: number;
}

/** All that the server knows. It lives in memory and ends with the process. */
export class World {
  org = dto.emptyOf(dto.OrgSchema);
  /** Those whose people our members know. */
  readonly otherOrgs = new Map<string, dto.Org>();
  readonly departments = new Map<string, Department>();
  readonly members = new Map<string, Member>();
  readonly chats = new Map<string, Chat>();
  readonly msgs = new Map<string, ChatMsg>();
  readonly files = new FileStore();
  /** All of the cloud drive, with what lies in the trash. */
  readonly driveNodes = new Map<string, DriveNode>();
  readonly emojis = new Map<string, dto.Emoji>();
  /** What everybody can say they are doing. */
  defaultStatuses: dto.UserSetting_UserStatusItem[] = [];
  readonly stickers = new Map<string, dto.Sticker>();
  readonly codes = new Map<string, SentCode>();
  readonly hiddenAddresses = new Map<string, string>();
  readonly waitingLogins = new Map<string, WaitingLogin>();
  /** By the session that opens them. */
  readonly shares = new Map<string, Share>();
  readonly tokens = new Map<string, Token>();
  /** Calls and meetings, also those that are over. */
  readonly rooms = new Map<string, Room>();
  readonly roomTokens = new Map<string, RoomToken>();
  roomsOutside: RoomsOutside = { push() {}, disconnect() {} };
  outside: Outside = { push() {}, disconnect() {}, deliver() {} };

  /** Milliseconds since the epoch. Whoever writes history turns it back. */
  now: () => number = Date.now;

  private lastId = 10_000_000;
  private lastVersion = 0n;

  constructor(readonly settings: WorldSettings) {}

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

  /** The member's side of a chat. To everyone else the chat doesn't exist. */
  membership(me: Member, chatId: string): Membership {
    return found(me.chats.get(chatId), "会话不存在或你已不在其中");
  }

  /** A message that the member may see. */
  msgFor(me: Member, msgId: string): ChatMsg {
    return found(this.findMsgFor(me, msgId), "消息不存在");
  }

  findMsgFor(me: Member, msgId: string): ChatMsg | undefined {
    const msg = this.msgs.get(msgId);
    const membership = msg && me.chats.get(msg.chat.id);
    return membership && isVisible(msg, membership) ? msg : undefined;
  }

  /** Puts a message into the member's inbox and sends it to all the member's devices. */
  push(member: Member, msg: dto.Msg, isMute = false): void {
    const userSeqId = BigInt(member.inbox.push(msg));
    this.outside.push(member, { msg, userSeqId, isMute });
  }

  /** Tells members of a change, by a message that no chat lists. Gives its id. */
  notify(
    members: Iterable<Member>,
    body: MsgBody,
    about: { chatId?: string; senderId?: string } = {},
  ): string {
    const msg = this.notice(body, { ...about, msgStatus: dto.MsgStatus.INVISIBLE });
    for (const member of members) this.push(member, msg);
    return msg.msgId;
  }

  /** Tells only the devices that are connected now. */
  notifyOnline(
    members: Iterable<Member>,
    body: MsgBody,
    about: { chatId: string; senderId: string },
  ): void {
    const msg = this.notice(body, { ...about, isOnlineMsg: true });
    for (const member of members) this.outside.push(member, { msg, userSeqId: 0n, isMute: true });
  }

  private notice(body: MsgBody, base: Partial<dto.MsgBase>): dto.Msg {
    return dto.make(dto.MsgSchema, {
      msgId: this.newId(),
      msgBase: {
        msgBaseVersion: this.newVersion(),
        msgType: dto.msgTypeOf(body.case),
        msgCreatedAt: this.nowMs(),
        ...base,
      } as dto.MsgBase,
      msgContent: { msgContentVersion: this.newVersion(), body },
    });
  }
}

function found<T>(value: T | undefined, otherwise: string): T {
  if (value === undefined) throw new Refusal(otherwise);
  return value;
}
