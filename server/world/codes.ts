import { randomInt, randomUUID } from "node:crypto";
import { Refusal } from "../refusal";
import type { World } from "./world";

export const codeLength = 6;
const lifetimeMs = 10 * 60 * 1000;
const maxMistakes = 5;

export interface SentCode {
  readonly code: string;
  /** The phone number or e-mail address that it went to. */
  readonly address: string;
  readonly usage: string;
  readonly expiresAt: number;
  mistakes: number;
}

/** Sends a fresh code to a phone or mailbox, which here means to the terminal. */
export function sendCode(world: World, address: string, usage: string): string {
  const id = randomUUID();
  const code = String(randomInt(10 ** codeLength)).padStart(codeLength, "0");
  const expiresAt = world.now() + lifetimeMs;
  world.codes.set(id, { code, address, usage, expiresAt, mistakes: 0 });
  world.outside.deliver(address, `验证码 ${code}，十分钟内有效`);
  return id;
}

/** Fails unless the code was sent to this address for this use. It stays good until it expires. */
export function checkCode(
  world: World,
  given: { id: string; code: string },
  expected: { address: string; usage: string },
): void {
  const sent = world.codes.get(given.id);
  const isOpen = sent && sent.expiresAt > world.now() && sent.mistakes < maxMistakes;
  const isExpected = sent?.address === expected.address && sent.usage === expected.usage;
  if (isOpen && isExpected && sent.code === given.code) return;
  if (sent) sent.mistakes++;
  throw new Refusal("验证码错误或已过期");
}

/**
 * An address that someone may have a code sent to before it is clear that it is his: he sees a part
 * of it, and the token stands for the whole.
 */
export function hiddenAddress(world: World, address: string) {
  const token = randomUUID();
  world.hiddenAddresses.set(token, address);
  const [name = "", host] = address.split("@");
  const secure = host
    ? `${name.slice(0, 2)}***@${host}`
    : `${address.slice(0, -8)}****${address.slice(-4)}`;
  return { secure, token };
}
