import { base64Decode } from "@bufbuild/protobuf/wire";
import { SecureInfo } from "~/api/context";
import { importRsaPublicKeyPem, pemBody } from "~/api/rsa_key";
import type { Bytes } from "~/base/bytes";
import type * as dto from "~/dto";

/** How to seal from now on. Fails unless the server's own key is signed by us. */
export async function secureInfoFromTransportInit({
  transportVersion,
  transportAlgorithm,
  transportPublicKey,
  transportPublicKeySignature,
}: dto.TransportInitResp): Promise<SecureInfo> {
  if (transportVersion !== "v1") throw new Error("invalid secure info");
  if (transportAlgorithm === "i1") return new SecureInfo();
  if (transportAlgorithm !== "l1") throw new Error("invalid secure info");

  const signature = base64Decode(transportPublicKeySignature);
  if (!(await isSignedByUs(signature, new TextEncoder().encode(transportPublicKey)))) {
    throw new Error("invalid public key");
  }
  await importRsaPublicKeyPem(transportPublicKey); // fails now rather than with every request
  return new SecureInfo({ transportAlgorithm, transportPublicKey });
}

async function isSignedByUs(signature: Bytes, content: Bytes): Promise<boolean> {
  const keyBytes = pemBody(import.meta.env.VITE_TRANSPORT_SIGNATURE_KEY).slice(-32); // what is before names the kind
  const name = "Ed25519";
  const key = await crypto.subtle
    .importKey("raw", keyBytes, name, false, ["verify"])
    .catch(() => undefined);
  if (key) return crypto.subtle.verify(name, key, signature, content);
  // Older browsers don't have this one, and take longer.
  const { verifyAsync } = await import("@noble/ed25519");
  return verifyAsync(signature, content, keyBytes);
}
