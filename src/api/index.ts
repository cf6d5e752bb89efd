/**
 * The way to the server. All of this knows the protocol's schema, which is big. What the first screen
 * needs does without: import `secure_storage` and `login_info` by themselves.
 */
export {
  ApiError,
  alreadyMemberCode,
  inactiveAccountCode,
  isServerRefusal,
  nobodyToAddCode,
  outdatedCode,
} from "./api_error";
export { absoluteBackendUrl } from "./backend_url";
export { type ApiErrorHandler, defaultApiClient, throwingApiClient } from "./client";
export { AppInfo, ConnectionState } from "./context";
export { buildClientInfo, buildDeviceInfo, clientVersion } from "./device_info";
export { apiErrorHandler } from "./error_handler";
export type {
  ApiUpdate,
  ConnectionStateUpdate,
  InitApiParams,
  InitApiResult,
  PushUpdate,
} from "./messages";
export { serverPasswordHash } from "./password_hash";
export { type RemoteProcedure, type RequestOf, responseOf } from "./procedures";
export {
  initApi,
  reconnectApi,
  resetApiWorker,
  sharedApiContext,
  updateClientConnectionState,
} from "./session";
export { passTwoFactor, type TwoFactorPageProps, type TwoFactorProof } from "./two_factor";
