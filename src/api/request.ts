import { BinaryWriter, WireType } from "@bufbuild/protobuf/wire";
import type { Bytes } from "~/base/bytes";
import { serverNowMs } from "~/base/clock";
import { randomAlnum } from "~/base/id";
import * as dto from "~/dto";
import { contentTypeOf, type Requests } from "./procedures";

/** Who asks. A socket tells it once, when it opens. */
interface RequestSender {
  readonly userAuthToken?: string;
  readonly deviceInfo?: dto.DeviceInfo;
  readonly clientInfo?: dto.ClientInfo;
  readonly env?: string;
}

/**
 * The bytes of a `Request` around an encoded `RequestContent`, which goes in as it is: big requests
 * needn't be read on their way.
 */
export function encodeRequest(
  operation: keyof Requests,
  content: Bytes,
  { userAuthToken, deviceInfo, clientInfo, env }: RequestSender = {},
): Bytes {
  const rest = dto.make(dto.RequestSchema, {
    userAuthToken,
    deviceInfo,
    clientInfo,
    env: env === undefined ? undefined : "", // the server only looks whether it is there
    timestamp: BigInt(serverNowMs()),
    nonce: newRequestNonce(),
    isCored: false,
  });
  const { contentType: typeField, content: contentField } = dto.RequestSchema.field;
  return new BinaryWriter()
    .tag(typeField.number, WireType.Varint)
    .int32(contentTypeOf(operation))
    .tag(contentField.number, WireType.LengthDelimited)
    .bytes(content)
    .raw(dto.encode(rest))
    .finish() as Bytes;
}

const digits = "0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";
const noncePrefix = randomAlnum(6);
let requestCounter = 0;

/** Fresh for every request: which thread asks, something random, and its count in base 62. */
export function newRequestNonce(): string {
  let count = "";
  for (let rest = requestCounter; count.length < 5; rest = Math.floor(rest / 62)) {
    count = digits[rest % 62] + count;
  }
  requestCounter = (requestCounter + 1) % 62 ** 5;
  return noncePrefix + randomAlnum(5) + count;
}
