/** The sealed envelopes in which every request and answer travels. */
import {
  constants,
  createCipheriv,
  createDecipheriv,
  createPrivateKey,
  createPublicKey,
  type KeyObject,
  privateDecrypt,
  randomBytes,
  sign,
} from "node:crypto";
import { gunzipSync, gzipSync } from "node:zlib";
import * as dto from "~/dto";
import {
  builtInTransportPrivateKey,
  serverTransportPrivateKey,
  transportSignaturePrivateKey,
} from "../keys";

/** Which private key opens an envelope, by the name that the envelope carries. */
const privateKeys: Record<string, KeyObject | undefined> = {
  i1: createPrivateKey(builtInTransportPrivateKey),
  l1: createPrivateKey(serverTransportPrivateKey),
};

const publicKeyPem = createPublicKey(serverTransportPrivateKey)
  .export({ type: "spki", format: "pem" })
  .toString();

/** The server's own key, vouched for by the key that the client trusts. */
export const transport = {
  transportVersion: "v1",
  transportAlgorithm: "l1",
  transportPublicKey: publicKeyPem,
  transportPublicKeySignature: sign(
    null,
    Buffer.from(publicKeyPem),
    transportSignaturePrivateKey,
  ).toString("base64"),
};

const maxRequestSize = 64 * 1024 * 1024;

export interface OpenedRequest {
  readonly request: dto.Request;
  /** In bytes. */
  readonly size: number;
  /** Seals the answer. */
  readonly sessionKey: Buffer;
  /** Given on sockets only, and repeated by the answer. */
  readonly reqId: string;
}

/** Fails on everything that isn't an intact envelope. */
export function openRequest(bytes: Uint8Array): OpenedRequest {
  const envelope = dto.decode(dto.SecureRequestSchema, bytes);
  const privateKey = privateKeys[envelope.encryptionAlgorithm];
  if (!privateKey) throw new Error("the envelope names no transport algorithm of this server");

  const sessionKey = privateDecrypt(
    { key: privateKey, padding: constants.RSA_PKCS1_OAEP_PADDING, oaepHash: "sha1" },
    envelope.encryptedKey,
  );
  const sealed = envelope.encryptedRequest;
  const decipher = createDecipheriv("aes-256-cbc", sessionKey, sealed.subarray(0, 16));
  const packed = Buffer.concat([decipher.update(sealed.subarray(16)), decipher.final()]);
  const unpacked = gunzipSync(packed, { maxOutputLength: maxRequestSize });
  const request = dto.decode(dto.RequestSchema, unpacked);
  return { request, size: unpacked.length, sessionKey, reqId: envelope.reqId };
}

export function sealResponse(response: dto.Response, sessionKey: Buffer, reqId = ""): Uint8Array {
  const iv = randomBytes(16);
  const cipher = createCipheriv("aes-256-cbc", sessionKey, iv);
  // Level 1: most answers are small, and a benchmark's time is better spent in the client.
  const packed = gzipSync(dto.encode(response), { level: 1 });
  const encryptedResponse = Buffer.concat([iv, cipher.update(packed), cipher.final()]);
  return dto.encode(dto.make(dto.SecureResponseSchema, { encryptedResponse, reqId }));
}
