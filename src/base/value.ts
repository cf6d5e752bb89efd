/** Equality and text form of everything that records, messages and view models hold. */

interface ValueObject {
  equals(other: unknown): boolean;
}

/**
 * Equality by value. Lists compare element by element, sets and maps without regard to order,
 * immutable sets in their order. Protocol messages and plain objects compare by the fields they
 * have, so one that was never set differs from a set default. Handles, files and functions are equal
 * only to themselves.
 */
export function sameValue(a: unknown, b: unknown): boolean {
  if (Object.is(a, b) || a === b) return true; // NaN equals itself, and 0 equals -0
  if (typeof a !== "object" || typeof b !== "object" || a === null || b === null) return false;
  if (a instanceof Set) return b instanceof Set && sameSet(a, b);
  if (a instanceof Map) return b instanceof Map && sameEntries(a, b);
  if (isImmutableMap(a)) return isImmutableMap(b) && sameEntries(a, b);
  if (isIterable(a)) return isIterable(b) && sameElements(a, b);
  if (isValueObject(a)) return a.equals(b);
  return hasFields(a) && hasFields(b) && sameFields(a, b);
}

/** Texts in these fields open something. They never reach a log, whatever prints the record. */
const secretFields = new Set([
  "userAuthToken",
  "userAuthSession",
  "rtcAuthToken",
  "rtcE2eeKey",
  "rtcRoomPassword",
  "rtcRoomPasswordHash",
  "passwordHash",
  "oldPasswordHash",
  "newPasswordHash",
  "userInactivePassword",
  "userInactivePasswordHash",
  "emailAuthToken",
  "phoneAuthToken",
  "emailCode",
  "phoneCode",
  "autoPhoneSession",
  "qrCodeSession",
  "groupJoinSession",
  "userShareSession",
  "offlinePushDeviceToken",
  "encryptionKey",
]);

/** "a: 1, b: null": some fields of a value, secrets masked. */
export function fieldsText(fields: object, names = Object.keys(fields)): string {
  const values = fields as Record<string, unknown>;
  return names
    .map((name) => {
      const value = values[name];
      return `${name}: ${value && secretFields.has(name) ? "***" : valueText(value)}`;
    })
    .join(", ");
}

export function valueText(value: unknown): string {
  if (value === undefined || value === null) return "null";
  if (typeof value === "function") return "function";
  if (typeof value !== "object") return String(value);
  if (value instanceof Uint8Array) return `${value.length} bytes`;
  if (Array.isArray(value)) return `[${value.map(valueText).join(", ")}]`;
  if (value instanceof Set) return `{${[...value].map(valueText).join(", ")}}`;
  if (value instanceof Map) {
    return `{${[...value].map(([key, item]) => `${valueText(key)}: ${valueText(item)}`).join(", ")}}`;
  }
  if (!hasFields(value)) return String(value);
  const names = Object.keys(value).filter((name) => !name.startsWith("$"));
  const text = fieldsText(value, names);
  return "$typeName" in value
    ? `${String(value.$typeName).replace("dto.", "")}(${text})`
    : `{${text}}`;
}

/** Of what came as JSON: it has fields. */
export function isObject(value: unknown): value is Record<string, unknown> {
  return typeof value === "object" && value !== null && !Array.isArray(value);
}

/** Immutable collections are known by their marks, so that the workers don't load the library. */
export function isImmutable(value: unknown): boolean {
  return typeof value === "object" && value !== null && "@@__IMMUTABLE_ITERABLE__@@" in value;
}

function isImmutableMap(value: object): value is Entries {
  return "@@__IMMUTABLE_KEYED__@@" in value;
}

interface Entries {
  readonly size: number;
  has(key: unknown): boolean;
  get(key: unknown): unknown;
  keys(): Iterable<unknown>;
}

function sameSet(a: ReadonlySet<unknown>, b: ReadonlySet<unknown>): boolean {
  if (a.size !== b.size) return false;
  const others = [...b];
  return [...a].every((item) => b.has(item) || others.some((other) => sameValue(item, other)));
}

function sameEntries(a: Entries, b: Entries): boolean {
  if (a.size !== b.size) return false;
  for (const key of a.keys()) if (!b.has(key) || !sameValue(a.get(key), b.get(key))) return false;
  return true;
}

function sameElements(a: Iterable<unknown>, b: Iterable<unknown>): boolean {
  if (sizeOf(a) !== sizeOf(b)) return false;
  const others = b[Symbol.iterator]();
  for (const item of a) {
    const other = others.next();
    if (other.done || !sameValue(item, other.value)) return false;
  }
  return true;
}

function sameFields(a: Record<string, unknown>, b: Record<string, unknown>): boolean {
  const names = Object.keys(a);
  return (
    names.length === Object.keys(b).length &&
    names.every((name) => Object.hasOwn(b, name) && sameValue(a[name], b[name]))
  );
}

function sizeOf(value: object): unknown {
  if ("size" in value) return value.size;
  return "length" in value ? value.length : undefined;
}

function isIterable(value: object): value is Iterable<unknown> {
  return Symbol.iterator in value;
}

/** Plain objects and protocol messages, whose prototypes hold nothing but defaults. */
function hasFields(value: object): value is Record<string, unknown> {
  if ("$typeName" in value) return true;
  const prototype = Object.getPrototypeOf(value);
  return prototype === Object.prototype || prototype === null;
}

function isValueObject(value: object): value is ValueObject {
  return "equals" in value && typeof value.equals === "function";
}
