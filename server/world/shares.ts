import { randomUUID } from "node:crypto";
import type * as dto from "~/dto";
import { Refusal } from "../refusal";
import type { Chat } from "./chat";
import type { Member } from "./member";
import type { World } from "./world";

/** Someone's invitation to a group, or his card, which whoever holds the session may use. */
export interface Share {
  readonly what: Chat | Member;
  readonly sharedBy: Member;
  /** By which way those come who use it. */
  readonly source?: dto.GroupJoinSource;
  /** 0 for one that never ends. */
  readonly expiresAt: bigint;
}

/** The session, and the link that leads to it; it also says so as a QR code. */
export function addShare(world: World, share: Share) {
  const session = randomUUID();
  world.shares.set(session, share);
  const link = `/app/share/${session}`;
  return { session, link, qr: `${link}?action=qrCode` };
}

export function shareOf(world: World, session: string): Share {
  const share = world.shares.get(session);
  if (!share || !isGood(share, world)) throw new Refusal("分享已过期");
  return share;
}

export function sharedGroup(world: World, session: string) {
  const { what, ...share } = shareOf(world, session);
  if (!("msgs" in what)) throw new Refusal("分享已过期");
  return { chat: what, ...share };
}

/** Whether someone's invitation to the group still holds. */
export function isShared(world: World, chat: Chat): boolean {
  return [...world.shares.values()].some((share) => share.what === chat && isGood(share, world));
}

function isGood({ expiresAt }: Share, world: World): boolean {
  return expiresAt === 0n || expiresAt > world.nowMs();
}
