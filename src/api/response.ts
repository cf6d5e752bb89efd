import { BinaryReader } from "@bufbuild/protobuf/wire";
import type { Bytes } from "~/base/bytes";
import * as dto from "~/dto";
import { ApiError } from "./api_error";

/** An answer or push. Its content stays encoded until someone reads it, mostly the other thread. */
export interface OpenedResponse {
  readonly contentType: number;
  readonly bizCode: number;
  readonly bizMsg: string;
  readonly bytes: Bytes;
}

export function readResponse(bytes: Bytes): OpenedResponse {
  const { contentType, bizCode, bizMsg } = dto.ResponseSchema.field;
  const head = { contentType: 0, bizCode: 0, bizMsg: "", bytes };
  const reader = new BinaryReader(bytes);
  while (reader.pos < reader.len) {
    const [field, wireType] = reader.tag();
    if (field === contentType.number) head.contentType = reader.int32();
    else if (field === bizCode.number) head.bizCode = reader.uint32();
    else if (field === bizMsg.number) head.bizMsg = reader.string();
    else reader.skip(wireType, field);
  }
  return head;
}

/** The server's refusal as a failure, whatever content comes with it. */
export function accepted(response: OpenedResponse): OpenedResponse {
  if (response.bizCode !== 0) throw new ApiError(response.bizCode, response.bizMsg);
  return response;
}
