import type { Bytes } from "~/base/bytes";
import { payloadCipher } from "~/base/cipher";
import { gzipDecode, gzipEncode } from "~/base/gzip";
import { randomBytes } from "~/base/id";
import * as dto from "~/dto";
import type { SecureInfo } from "./context";
import { rsaEncryptWithPem } from "./rsa_key";

/** Seals requests so that only the server can read them, and opens what it answers to them. */
export class RequestEnvelope {
  private readonly sessionKey = randomBytes(32);
  private readonly cipher = payloadCipher("aes-256-cbc", this.sessionKey);

  constructor(private readonly secureInfo: SecureInfo) {}

  /** A socket gives its requests an id, which the answer repeats. */
  async sealRequest(request: Bytes, reqId?: string): Promise<Bytes> {
    const { transportAlgorithm, transportPublicKey } = this.secureInfo;
    const cipher = await this.cipher;
    const [encryptedKey, encryptedRequest] = await Promise.all([
      rsaEncryptWithPem(this.sessionKey, transportPublicKey),
      gzipEncode(request).then((compressed) => cipher.encrypt(compressed)),
    ]);
    return dto.encode(
      dto.make(dto.SecureRequestSchema, {
        encryptionAlgorithm: transportAlgorithm,
        encryptedKey,
        encryptedRequest,
        reqId,
      }),
    );
  }

  /** The encoded `Response`. */
  async openResponse({ encryptedResponse }: dto.SecureResponse): Promise<Bytes> {
    const cipher = await this.cipher;
    return gzipDecode(await cipher.decrypt(encryptedResponse as Bytes));
  }
}
