/**
 * The way to the server. Everything here knows the protocol; what the first screen needs before that is
 * loaded lies in `secure_storage` and is imported from there.
 */
export { ApiError } from "./api_error";
export { type ApiErrorHandler, type ApiRetry, defaultApiClient, throwingApiClient } from "./client";
export { AppInfo, ConnectionState, SecureInfo } from "./context";
export type {
  ApiUpdate,
  ConnectionStateUpdate,
  InitApiParams,
  InitApiResult,
  PushUpdate,
  ServerClockUpdate,
  UserAuthUpdate,
} from "./messages";
export type { RemoteProcedure, RequestOf, ResponseOf } from "./procedures";
export {
  initApi,
  reconnectApi,
  resetApiWorker,
  SharedApiContext,
  sharedApiContext,
  updateClientConnectionState,
} from "./session";
