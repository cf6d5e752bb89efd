import { base64Decode } from "@bufbuild/protobuf/wire";
import { verifyAsync } from "@noble/ed25519";
import { SecureInfo } from "~/api/context";
import { importRsaPublicKeyPem, pemBody } from "~/api/rsa_key";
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

  const signed = await verifyAsync(
    base64Decode(transportPublicKeySignature),
    new TextEncoder().encode(transportPublicKey),
    pemBody(import.meta.env.VITE_TRANSPORT_SIGNATURE_KEY).slice(-32), // what is before names the kind
  );
  if (!signed) throw new Error("invalid public key");
  await importRsaPublicKeyPem(transportPublicKey); // fails now rather than with every request
  return new SecureInfo({ transportAlgorithm, transportPublicKey });
}
