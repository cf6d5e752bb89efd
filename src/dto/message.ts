/**
 * Protocol messages as the app holds them: frozen, and complete. A field that was never set reads
 * as its default, sub-messages included, so `chat.chatBase.groupBase.groupName` always ends in a
 * value. What was set is still known, and only that is encoded.
 */
import {
  create,
  type DescMessage,
  fromBinary,
  type Message,
  type MessageInitShape,
  type MessageShape,
  toBinary,
} from "@bufbuild/protobuf";
import type { Bytes } from "~/base/bytes";
import { file_schema } from "./schema_pb";

type Fields = Record<string, unknown>;

/** Makes a message with the given fields set and no others. */
export function make<D extends DescMessage>(desc: D, init?: MessageInitShape<D>): MessageShape<D> {
  return settle(create(desc, init));
}

/** Reads a message; fails as a whole when the bytes aren't one. */
export function decode<D extends DescMessage>(desc: D, bytes: Uint8Array): MessageShape<D> {
  return settle(fromBinary(desc, bytes));
}

export function encode(message: Message): Bytes {
  return toBinary(descOf(message.$typeName), message) as Bytes;
}

/** A copy with some fields replaced, which shares all others; `undefined` makes a field unset. */
export function change<M extends Message>(message: M, fields: Partial<Omit<M, keyof Message>>): M {
  const copy = Object.assign(Object.create(Object.getPrototypeOf(message)), message, fields);
  for (const name in fields) if (copy[name] === undefined) delete copy[name];
  return settle(copy);
}

/** Whether a field was given a value, be it the default. Lists and maps count when not empty. */
export function isSet<M extends Message>(message: M, field: keyof M): boolean {
  if (!Object.hasOwn(message, field)) return false;
  const value = message[field];
  if (Array.isArray(value)) return value.length > 0;
  if (!isPlainObject(value)) return value !== undefined;
  return "case" in value ? value.case !== undefined : Object.keys(value).length > 0;
}

/** The message of a type in which nothing is set: the same object every time. */
export function emptyOf<D extends DescMessage>(desc: D): MessageShape<D> {
  return defaultsOf(desc.typeName).empty as MessageShape<D>;
}

export function isMessage(value: unknown): value is Message {
  return typeof value === "object" && value !== null && "$typeName" in value;
}

const descs = new Map<string, DescMessage>();

function descOf(typeName: string): DescMessage {
  if (descs.size === 0) {
    const register = (desc: DescMessage) => {
      descs.set(desc.typeName, desc);
      desc.nestedMessages.forEach(register);
    };
    file_schema.messages.forEach(register);
  }
  const desc = descs.get(typeName);
  if (!desc) throw new Error(`${typeName} is no message of the protocol`);
  return desc;
}

/** What unset fields of one type read as: the prototype of all its messages. */
const defaults = new Map<string, { prototype: Fields; empty: object }>();

function defaultsOf(typeName: string) {
  const known = defaults.get(typeName);
  if (known) return known;

  const desc = descOf(typeName);
  // The runtime's own prototype has the scalar defaults. Ours must be another object: the decoder
  // would merge what it reads into sub-messages that it found on its own.
  const empty = create(desc) as unknown as Fields;
  const prototype: Fields = { ...Object.getPrototypeOf(empty) };
  const entry = { prototype, empty };
  // Registered before its sub-messages are looked at, since types contain themselves.
  defaults.set(typeName, entry);
  for (const field of desc.fields) {
    if (field.fieldKind === "message" && !field.oneof) {
      prototype[field.localName] = defaultsOf(field.message.typeName).empty;
    }
  }
  settle(empty);
  return entry;
}

/** Gives everything reachable its defaults and freezes it. Stops at what is frozen already. */
function settle<T>(value: T): T {
  if (typeof value !== "object" || value === null || Object.isFrozen(value)) return value;
  // Bytes can't be frozen; nobody writes into those of a message.
  if (value instanceof Uint8Array) return value;
  if (Array.isArray(value)) {
    for (const item of value) settle(item);
  } else {
    const fields = value as Fields;
    if (typeof fields.$typeName === "string") {
      const { prototype } = defaultsOf(fields.$typeName);
      if (Object.getPrototypeOf(fields) !== prototype) Object.setPrototypeOf(fields, prototype);
    }
    for (const name of Object.keys(fields)) settle(fields[name]);
  }
  return Object.freeze(value);
}

function isPlainObject(value: unknown): value is Record<string, unknown> {
  return typeof value === "object" && value !== null && !("$typeName" in value);
}
