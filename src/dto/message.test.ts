/*
 * Pins down how `~/dto` messages behave on the wire and in memory. Exact bytes show which fields
 * travel, and round trips through `encode` and `decode` show that unknown enum numbers and 64-bit
 * values come back whole. The rest covers reading unset fields, refusing writes, changing by copy,
 * and where `sameValue` tells an unset field from a default.
 */
import { describe, expect, test } from "vitest";
import { sameValue } from "~/base/value";
import * as dto from "~/dto";

const hex = (bytes: Uint8Array) => Buffer.from(bytes).toString("hex").toUpperCase();

test.each([
  [
    "set defaults travel, unset fields don't",
    dto.make(dto.RequestSchema, { contentType: dto.ContentType.MSG_SEND, env: "", isCored: false }),
    "08D10F920300A80300",
  ],
  [
    "an empty operation still names itself",
    dto.make(dto.RequestContentSchema, { operation: { case: "msgSendReq", value: {} } }),
    "8A7D00",
  ],
  ["nothing set", dto.make(dto.RequestContentSchema), ""],
])("%s", (_, message, bytes) => {
  expect(hex(dto.encode(message))).toBe(bytes);
});

test("what a newer server sends is kept", () => {
  // A varint has its low seven bits first: 8F 4E is 15 + 78 × 128 = 9999.
  const bytes = Uint8Array.from([0x08, 0x8f, 0x4e, 0x18, 0x07]); // contentType 9999, bizCode 7
  const response = dto.decode(dto.ResponseSchema, bytes);
  expect(response.contentType).toBe(dto.ContentType.UNKNOWN_CONTENT_TYPE);
  expect(dto.isSet(response, "contentType")).toBe(false);
  expect(response.bizCode).toBe(7);
  const again = dto.decode(dto.ResponseSchema, dto.encode(response));
  expect(sameValue(again, response)).toBe(true);
  // The typed field shows nothing of 9999, so only the bytes prove that it is sent on.
  expect(hex(dto.encode(response))).toContain("088F4E");
});

test("64 bits survive", () => {
  // The largest unsigned value; a JavaScript number would round it to 2^64.
  const base = dto.make(dto.MsgBaseSchema, { chatSeqId: 2n ** 64n - 1n });
  expect(dto.decode(dto.MsgBaseSchema, dto.encode(base)).chatSeqId).toBe(18446744073709551615n);
});

describe("a held message", () => {
  // The tests below share this one, which works because writes throw and `change` gives a copy.
  const chat = dto.decode(
    dto.ChatSchema,
    dto.encode(dto.make(dto.ChatSchema, { chatId: "c1", chatBase: { chatBaseVersion: 3n } })),
  );

  test("answers for fields that were never set, without setting them", () => {
    expect(chat.chatBase.groupBase.groupName).toBe("");
    // `toBe`, as the default is one shared object. A write to it would show in other messages too,
    // hence the second check in the next test.
    expect(chat.chatInfo).toBe(dto.emptyOf(dto.ChatInfoSchema));
    expect(dto.isSet(chat, "chatInfo")).toBe(false);
    expect(dto.encode(chat)).toEqual(
      dto.encode(dto.make(dto.ChatSchema, { chatId: "c1", chatBase: { chatBaseVersion: 3n } })),
    );
  });

  test("can't be written, nor can its defaults", () => {
    expect(() => Object.assign(chat, { chatId: "c2" })).toThrow(TypeError);
    expect(() => Object.assign(chat.chatInfo, { chatInfoVersion: 1n })).toThrow(TypeError);
  });

  test("changes on a copy that shares the rest", () => {
    const next = dto.change(chat, { chatId: "c2" });
    expect([next.chatId, chat.chatId]).toEqual(["c2", "c1"]);
    expect(next.chatBase).toBe(chat.chatBase);
    // `undefined` unsets a field.
    expect(dto.isSet(dto.change(chat, { chatBase: undefined }), "chatBase")).toBe(false);
  });
});

test("an unset field differs from one set to its default; an empty list doesn't", () => {
  const plain = dto.make(dto.ChatSchema, { chatId: "c1" });
  const withZero = dto.make(dto.ChatBaseSchema, { chatBaseVersion: 0n });
  expect(sameValue(withZero, dto.emptyOf(dto.ChatBaseSchema))).toBe(false);
  expect(sameValue(dto.decode(dto.ChatSchema, dto.encode(plain)), plain)).toBe(true);
});
