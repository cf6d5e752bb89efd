/*
 * Checks the bytes of an outgoing request: its nonce, the envelope around content that is already
 * encoded, and the list of procedures that may be asked for.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { encodeRequestContent, remoteProcedures } from "./procedures";
import { encodeRequest, newRequestNonce } from "./request";

// The counter belongs to the module and starts at 0, so this test must run before anything else
// here encodes a request.
test("a nonce counts in base 62 behind what is random", () => {
  const nonces = Array.from({ length: 63 }, newRequestNonce);
  expect(
    nonces.map((nonce) => nonce.slice(11)).filter((_, i) => [0, 1, 61, 62].includes(i)),
  ).toEqual(["00000", "00001", "0000Z", "00010"]);
  expect(new Set(nonces.map((nonce) => nonce.slice(0, 6))).size).toBe(1);
  expect(new Set(nonces.map((nonce) => nonce.slice(6, 11))).size).toBe(63);
});

test("a request reads as one, though its content went in as bytes", () => {
  const content = encodeRequestContent("msgGet", { msgIdList: ["m1"] });
  const bytes = encodeRequest("msgGet", content, { userAuthToken: "token", env: "test" });
  const request = dto.decode(dto.RequestSchema, bytes);
  expect(request).toMatchObject({ contentType: dto.ContentType.MSG_GET, userAuthToken: "token" });
  expect(request.content.operation).toMatchObject({ value: { msgIdList: ["m1"] } });
  expect([dto.isSet(request, "env"), request.env]).toEqual([true, ""]);
  expect(dto.isSet(request, "isCored")).toBe(true);
  // Holds only while the two fields written by hand come first, in the order the encoder itself
  // would use.
  expect(dto.encode(request)).toEqual(bytes);
});

test("there are all procedures, and none that only sockets speak", () => {
  // Changes with the schema.
  expect(remoteProcedures).toHaveLength(147);
  expect(remoteProcedures).not.toContain("rtcSignal");
});
