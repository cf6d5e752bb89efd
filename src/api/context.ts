import { record } from "~/base/record";
import * as dto from "~/dto";

export enum ConnectionState {
  Disconnected = "ConnectionState.Disconnected",
  Connecting = "ConnectionState.Connecting",
  Connected = "ConnectionState.Connected",
}

/**
 * How requests are sealed. "i1" stands for the key built into the client, "l1" for the server's
 * own key, which it hands over when a session starts.
 */
export class SecureInfo extends record("SecureInfo", {
  transportAlgorithm: "i1",
  transportAsymmetricAlgorithm: "rsa",
  transportPublicKey: import.meta.env.VITE_TRANSPORT_PUBLIC_KEY,
  transportSymmetricAlgorithm: "aes-256-cbc",
  transportCompresionAlgorithm: "gzip",
}) {}

/** The organisation's server, its last answer to the client's start, and the agreed security. */
export class AppInfo extends record("AppInfo", {
  backendUrl: "",
  init: dto.emptyOf(dto.ClientInitRespSchema),
  secureInfo: new SecureInfo(),
}) {}
