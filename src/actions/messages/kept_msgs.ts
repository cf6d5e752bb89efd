/** Messages that only this device has, as texts for its storage. */
import { base64Decode, base64Encode } from "@bufbuild/protobuf/wire";
import * as dto from "~/dto";

export function keptTexts(msgs: readonly dto.Msg[]): string[] {
  return msgs.map((msg) => base64Encode(dto.encode(msg)));
}

/** Of what was read, which may be nothing. */
export function keptMsgs(stored: unknown): dto.Msg[] {
  if (!Array.isArray(stored)) return [];
  return stored.map((text) => dto.decode(dto.MsgSchema, base64Decode(text)));
}
