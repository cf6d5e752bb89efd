import type { GuestOperations, Operations } from "../operation";
import { transport } from "../wire/envelope";

export const clientGuestOperations = {
  transportInit: () => transport,

  pingPong: ({ world }) => ({ timestamp: world.nowMs() }),

  clientInit: ({ world }) => ({
    serverVersion: "1.0.0",
    serverTimestamp: world.nowMs(),
    serverNeedSetup: false,
    serverCompatibleClientVersion: ">=0.28.0",
    userLoginPasswordHashAlgorithm: "sha256",
    rtcRoomPasswordHashAlgorithm: "sha256",
    fileUploadSupportedHashAlgorithmList: ["md5", "sha1", "sha256"],
    enableFileUploadEncryption: true,
    orgName: "星河科技",
  }),
} satisfies GuestOperations;

export const clientOperations = {
  clientConnectionEstablish: ({ me }) => ({ latestUserSeqId: BigInt(me.inbox.length) }),
  clientConnectionUpdate: () => ({}),
} satisfies Operations;
