/*
 * Checks sealed requests from the receiving end: Node's own crypto opens what `RequestEnvelope`
 * has made, step by step back to the original text. Key texts that can't be used are handed
 * straight to the importer, which must reject them.
 */
import { createDecipheriv, generateKeyPairSync, privateDecrypt } from "node:crypto";
import { gunzipSync } from "node:zlib";
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { SecureInfo } from "./context";
import { RequestEnvelope } from "./envelope";
import { importRsaPublicKeyPem } from "./rsa_key";

const { publicKey, privateKey } = generateKeyPairSync("rsa", { modulusLength: 2048 });
/**
 * The same key in two wrappings, which PEM labels `PUBLIC KEY` and `RSA PUBLIC KEY`.
 */
const pemOf = (type: "spki" | "pkcs1") => publicKey.export({ type, format: "pem" }).toString();
const request = new TextEncoder().encode("a request");

test.each(["spki", "pkcs1"] as const)(
  "who has the private key of a %s key can read it",
  async (type) => {
    const secureInfo = new SecureInfo({ transportPublicKey: pemOf(type) });
    const sealed = await new RequestEnvelope(secureInfo).sealRequest(request, "7");

    const { encryptedKey, encryptedRequest, reqId } = dto.decode(dto.SecureRequestSchema, sealed);
    const key = privateDecrypt({ key: privateKey, oaepHash: "sha1" }, encryptedKey);
    // The first 16 bytes are the initialization vector, one AES block long; the ciphertext
    // follows.
    const decipher = createDecipheriv("aes-256-cbc", key, encryptedRequest.subarray(0, 16));
    const packed = Buffer.concat([
      decipher.update(encryptedRequest.subarray(16)),
      decipher.final(),
    ]);
    // Every gzip stream begins with these two bytes: the request was compressed before it was
    // encrypted.
    expect(packed.toString("hex", 0, 2)).toBe("1f8b");
    expect(gunzipSync(packed).toString()).toBe("a request");
    expect(reqId).toBe("7");
  },
);

test.each([
  ["Windows line ends", pemOf("spki").replaceAll("\n", "\r\n")],
  ["a certificate", pemOf("spki").replaceAll("PUBLIC KEY", "CERTIFICATE")],
  ["nothing", ""],
])("a key text with %s is refused", async (_, pem) => {
  await expect(importRsaPublicKeyPem(pem)).rejects.toThrow("invalid key");
});
