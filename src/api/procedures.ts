/**
 * The remote procedures, read off the schema: `msgSend` is what `msgSendReq` and `msgSendResp` in the
 * protocol's two containers share. So a new one needs its messages and nothing else.
 */
import type { MessageInitShape } from "@bufbuild/protobuf";
import type { GenMessage } from "@bufbuild/protobuf/codegenv2";
import * as dto from "../dto";

type RequestMember = Extract<dto.RequestContent["operation"], { case: string }>;
type ResponseMember = Extract<dto.ResponseContent["operation"], { case: string }>;
type Requests = {
  [M in RequestMember as M["case"] extends `${infer Name}Req` ? Name : never]: M["value"];
};
type Responses = {
  [M in ResponseMember as M["case"] extends `${infer Name}Resp` ? Name : never]: M["value"];
};

/** Sockets speak these by themselves. */
const socketOperations = [
  "clientConnectionEstablish",
  "clientConnectionUpdate",
  "rtcSignal",
  "rtcSignalEstablish",
] as const;

export type RemoteProcedure = Exclude<keyof Requests, (typeof socketOperations)[number]>;
export type RequestOf<P extends RemoteProcedure> = MessageInitShape<GenMessage<Requests[P]>>;
export type ResponseOf<P extends RemoteProcedure> = Responses[P];

export const remoteProcedures = dto.RequestContentSchema.fields
  .map((field) => field.localName.replace(/Req$/, ""))
  .filter((name) => !socketOperations.some((other) => other === name)) as RemoteProcedure[];

/** The operation in its container, as it travels. */
export function encodeRequestContent<P extends RemoteProcedure>(method: P, request: RequestOf<P>) {
  const operation = { case: `${method}Req`, value: request } as dto.RequestContent["operation"];
  return dto.encode(dto.make(dto.RequestContentSchema, { operation }));
}

/** Nothing when the server answered without the operation's own member. */
export function responseOf<P extends RemoteProcedure>(method: P, response: dto.Response) {
  const { operation } = response.content;
  return operation.case === `${method}Resp` ? (operation.value as ResponseOf<P>) : undefined;
}
