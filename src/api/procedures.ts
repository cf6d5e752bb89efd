/**
 * The remote procedures, read off the schema: `msgSend` is what `msgSendReq` and `msgSendResp` in the
 * protocol's two containers share. So a new one needs its messages and nothing else.
 */
import type { MessageInitShape } from "@bufbuild/protobuf";
import type { GenMessage } from "@bufbuild/protobuf/codegenv2";
import * as dto from "~/dto";

type RequestMember = Extract<dto.RequestContent["operation"], { case: string }>;
type ResponseMember = Extract<dto.ResponseContent["operation"], { case: string }>;
export type Requests = {
  [M in RequestMember as M["case"] extends `${infer Name}Req` ? Name : never]: M["value"];
};
export type Responses = {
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
export type RequestOf<O extends keyof Requests> = MessageInitShape<GenMessage<Requests[O]>>;
export type ResponseOf<O extends keyof Responses> = Responses[O];

export const remoteProcedures = dto.RequestContentSchema.fields
  .map((field) => field.localName.replace(/Req$/, ""))
  .filter((name) => !socketOperations.some((other) => other === name)) as RemoteProcedure[];

/** The number by which the protocol knows an operation. */
export function contentTypeOf(name: keyof Requests): dto.ContentType {
  return dto.RequestContentSchema.field[`${name}Req`].number;
}

/** A request in its container, as it travels. */
export function encodeRequestContent<O extends keyof Requests>(name: O, request: RequestOf<O>) {
  const operation = { case: `${name}Req`, value: request } as dto.RequestContent["operation"];
  return dto.encode(dto.make(dto.RequestContentSchema, { operation }));
}

/** What an answer or push holds under this name; nothing when it holds something else. */
export function responseOf<O extends keyof Responses>(name: O, response: dto.Response) {
  const { operation } = response.content;
  return operation.case === `${name}Resp` ? (operation.value as ResponseOf<O>) : undefined;
}
