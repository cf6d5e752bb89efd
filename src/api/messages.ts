/** All that the interface thread and the connection worker say to each other. */
import type { DescMessage, Message } from "@bufbuild/protobuf";
import type { Bytes } from "~/base/bytes";
import * as dto from "~/dto";
import type { PostRequest } from "~/platform/platform";
import type { AppInfo, ConnectionState, SecureInfo } from "./context";
import type { RemoteProcedure } from "./procedures";

export type ToWorker =
  | { fn: "initApi"; id: number; data: SessionParams }
  | { fn: "callApi"; id: number; data: ApiCall }
  | { fn: "reconnectApi" }
  | { fn: "updateClientConnectionState"; data: ClientConnectionStateChange }
  | { fn: "posted"; id: number; data: Bytes | undefined };

export type FromWorker =
  | { fn: "ready" }
  | { fn: "complete"; id: number; data?: Bytes | Encoded<InitApiResult> }
  | { fn: "completeError"; id: number; data: CallFailure }
  | { fn: "updates"; data: readonly Encoded<ApiUpdate>[] }
  | { fn: "post"; id: number; data: PostRequest };

/** What a session starts with or changes to. A field that isn't given keeps its value. */
export interface InitApiParams {
  readonly appInfo?: AppInfo;
  readonly userAuthInfo?: dto.UserAuthInfo;
  readonly deviceInfo?: dto.DeviceInfo;
  readonly clientInfo?: dto.ClientInfo;
  readonly env?: string;
  /** Keep the user's token fresh from now on. */
  readonly refreshUserAuthInterval?: boolean;
  /** Agree with the server on the transport and ask for its description, now and in each later start. */
  readonly shouldInit?: boolean;
  readonly connectWs?: boolean;
  /** Only take over the given values. */
  readonly updateOnly?: boolean;
}

export type SessionParams = Encoded<Omit<InitApiParams, "appInfo">> & {
  readonly server?: {
    readonly backendUrl: string;
    readonly serverTimestamp: bigint;
    readonly secureInfo: SecureInfoFields;
  };
  /** The device posts for the worker, since the server would refuse the browser. */
  readonly relayPosts: boolean;
};

export interface InitApiResult {
  readonly clientInitResp: dto.ClientInitResp;
  readonly secureInfo: SecureInfo;
}

export interface ApiCall {
  readonly method: RemoteProcedure;
  /** The encoded `RequestContent`. The answer comes as an encoded `Response`. */
  readonly content: Bytes;
}

/** The server's refusal, or any other failure in words. */
export type CallFailure =
  | { readonly code: number; readonly msg: string }
  | { readonly description: string; readonly stackTrace: string };

export interface ClientConnectionStateChange {
  /** True in the background, where new messages are to come as notifications of the device. */
  readonly offlinePushNewMessage: boolean;
}

export type ApiUpdate = UserAuthUpdate | ServerClockUpdate | ConnectionStateUpdate | PushUpdate;

/** New credentials; empty ones when the session is over. */
export interface UserAuthUpdate {
  readonly type: "UserAuthUpdate";
  readonly userAuthInfo: dto.UserAuthInfo;
}
export interface ServerClockUpdate {
  readonly type: "ServerClockUpdate";
  readonly serverTimestamp: bigint;
}
export interface ConnectionStateUpdate {
  readonly type: "ConnectionStateUpdate";
  readonly connectionState: ConnectionState;
  /** Given with `Connected`. */
  readonly establishResp?: dto.ClientConnectionEstablishResp;
}
export interface PushUpdate {
  readonly type: "PushUpdate";
  readonly response: dto.Response;
}

type SecureInfoFields = ConstructorParameters<typeof SecureInfo>[0];

/** Protocol messages cross as bytes: a clone would lose their defaults, and bytes can be moved. */
export type Encoded<T> = {
  readonly [K in keyof T]: T[K] extends Message | undefined
    ? Bytes | Extract<T[K], undefined>
    : T[K];
};

const schemas: Record<string, DescMessage> = {
  userAuthInfo: dto.UserAuthInfoSchema,
  deviceInfo: dto.DeviceInfoSchema,
  clientInfo: dto.ClientInfoSchema,
  clientInitResp: dto.ClientInitRespSchema,
  establishResp: dto.ClientConnectionEstablishRespSchema,
  response: dto.ResponseSchema,
};

export function encoded<T extends object>(record: T): Encoded<T> {
  return mapFields(record, (value) => (dto.isMessage(value) ? dto.encode(value) : value));
}

export function decoded<T extends object>(record: Encoded<T>): T {
  return mapFields(record, (value, name) => {
    const schema = value instanceof Uint8Array && schemas[name];
    return schema ? dto.decode(schema, value) : value;
  });
}

function mapFields<T>(record: object, map: (value: unknown, name: string) => unknown): T {
  return Object.fromEntries(
    Object.entries(record).map(([name, value]) => [name, map(value, name)]),
  ) as T;
}
