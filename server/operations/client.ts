/*
 * Answers what a client asks around its start: the transport, the time, the server's settings and
 * the state of its connection. The guest operations work without a login, and clientInit adds the
 * storage key only when there is one.
 */
import { deviceStorageKey } from "../keys";
import type { GuestOperations, Operations } from "../operation";
import { transport } from "../wire/envelope";
import { roomPasswordHashing } from "../world/password";

export const clientGuestOperations = {
  transportInit: () => transport,

  pingPong: ({ world }) => ({ timestamp: world.nowMs() }),

  clientInit({ world, login }) {
    const { orgBase } = world.org;
    // Clients send passwords as hashes, so they need the algorithm and salt before they can sign
    // in. Those for room passwords come from a constant of their own, not from the settings.
    const { passwordHashAlgorithm, passwordHashSalt } = world.settings;
    return {
      serverVersion: "1.0.0",
      serverTimestamp: world.nowMs(),
      serverNeedSetup: false,
      serverCompatibleClientVersion: ">=0.28.0",
      userLoginPasswordHashAlgorithm: passwordHashAlgorithm,
      userLoginPasswordHashSalt: passwordHashSalt,
      rtcRoomPasswordHashAlgorithm: roomPasswordHashing.passwordHashAlgorithm,
      rtcRoomPasswordHashSalt: roomPasswordHashing.passwordHashSalt,
      fileUploadSupportedHashAlgorithmList: ["md5", "sha1", "sha256"],
      enableFileUploadEncryption: true,
      orgName: orgBase.orgName,
      orgNameI18n: orgBase.orgNameI18n,
      orgLogo: orgBase.orgLogo,
      org: world.org,
      userClientLocalStorageEncryption: login && {
        encryptionAlgorithm: "aes-256-gcm",
        encryptionKey: deviceStorageKey(login.member.id),
      },
    };
  },
} satisfies GuestOperations;

export const clientOperations = {
  // The sequence id is the length of the inbox: 12 entries give 12n, an empty inbox 0n.
  clientConnectionEstablish: ({ me }) => ({ latestUserSeqId: BigInt(me.inbox.length) }),
  clientConnectionUpdate: () => ({}),
  clientUpdateCheck: () => ({ hasNewVersion: false }),
} satisfies Operations;
