/**
 * What an operation is. Its name decides the types: `msgSend` takes what the protocol calls
 * `msgSendReq` and answers what it calls `msgSendResp`.
 */
import type { MessageInitShape } from "@bufbuild/protobuf";
import type { GenMessage } from "@bufbuild/protobuf/codegenv2";
import type { RequestOf, Requests, Responses } from "~/api/procedures";
import type * as dto from "~/dto";
import type { Login } from "./world/login";
import type { Member } from "./world/member";
import type { RoomMember } from "./world/room";
import type { World } from "./world/world";

export type { RequestOf, Requests, Responses };

export type OperationName = keyof Requests;
export type Answer<Name extends OperationName> = MessageInitShape<GenMessage<Responses[Name]>>;

/** Someone who may have yet to sign in, and the device that asks. */
export interface Guest {
  readonly world: World;
  readonly deviceInfo: dto.DeviceInfo;
  readonly clientInfo: dto.ClientInfo;
  readonly login?: Login;
  /** Given when the request came over the socket of a room. */
  readonly roomMember?: RoomMember;
}

/** The signed-in member who asks. */
export interface Caller extends Guest {
  readonly me: Member;
  readonly login: Login;
}

type OperationsOf<Context> = {
  readonly [Name in OperationName]?: (
    context: Context,
    request: Requests[Name],
  ) => Answer<Name> | Promise<Answer<Name>>;
};

/** Operations for members. Whoever calls without a valid token is refused before they run. */
export type Operations = OperationsOf<Caller>;
/** Operations that need no session. */
export type GuestOperations = OperationsOf<Guest>;
