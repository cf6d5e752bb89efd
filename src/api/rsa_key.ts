import { base64Decode } from "@bufbuild/protobuf/wire";
import { type Bytes, joinBytes } from "~/base/bytes";

const importedKeys = new Map<string, Promise<CryptoKey>>();

/** RSA-OAEP with SHA-1. Keys are kept by their text, since every request uses the same one. */
export async function rsaEncryptWithPem(data: Bytes, publicKeyPem: string): Promise<Bytes> {
  let key = importedKeys.get(publicKeyPem);
  if (!key) {
    key = importRsaPublicKeyPem(publicKeyPem);
    importedKeys.set(publicKeyPem, key);
  }
  return new Uint8Array(await crypto.subtle.encrypt({ name: "RSA-OAEP" }, await key, data));
}

/** Fails with "invalid key" unless the text is a public key in one of the two usual forms. */
export async function importRsaPublicKeyPem(text: string): Promise<CryptoKey> {
  const der = pemBody(text);
  const info = text.startsWith("-----BEGIN RSA PUBLIC KEY-----\n")
    ? subjectPublicKeyInfo(der)
    : der;
  return crypto.subtle.importKey("spki", info, { name: "RSA-OAEP", hash: "SHA-1" }, false, [
    "encrypt",
  ]);
}

export function pemBody(text: string): Bytes {
  const pem = /^-----BEGIN (?:RSA )?PUBLIC KEY-----\n([^-]+)-----END /.exec(text);
  if (!pem?.[1]) throw new Error("invalid key");
  return base64Decode(pem[1].replace(/\s/g, ""));
}

/** The browser imports only keys that say what they are, and a bare RSA key doesn't. */
function subjectPublicKeyInfo(rsaPublicKey: Bytes): Bytes {
  const rsaEncryption = Uint8Array.of(6, 9, 0x2a, 0x86, 0x48, 0x86, 0xf7, 0x0d, 1, 1, 1, 5, 0);
  const bitString = der(3, Uint8Array.of(0), rsaPublicKey);
  return der(0x30, der(0x30, rsaEncryption), bitString);
}

function der(tag: number, ...contents: Bytes[]): Bytes {
  const content = joinBytes(contents);
  const length = content.length;
  const header =
    length < 0x80 ? [length] : length < 0x100 ? [0x81, length] : [0x82, length >> 8, length & 0xff];
  return joinBytes([Uint8Array.of(tag, ...header), content]);
}
