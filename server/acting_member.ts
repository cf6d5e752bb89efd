/*
 * Lets code act as a member without a network or a sign-in. A proxy turns the name of an operation
 * into a function that builds the request and hands it to the switchboard, with one made-up login
 * for all calls.
 */
import * as dto from "~/dto";
import type { OperationName, RequestOf, Requests, Responses } from "./operation";
import type { Switchboard } from "./wire/switchboard";
import type { Login } from "./world/login";
import type { Member } from "./world/member";

/** `bob.msgSend({ … })` does what Bob's own device could do, with his rights and no device. */
export type ActingMember = { readonly userId: string } & {
  readonly [N in OperationName]: (request: RequestOf<N>) => Promise<Responses[N]>;
};

export function actingMember(switchboard: Switchboard, member: Member): ActingMember {
  const login: Login = {
    id: "acting",
    member,
    device: { id: "acting", info: dto.emptyOf(dto.UserDeviceInfoSchema) },
    info: dto.emptyOf(dto.UserLoginInfoSchema),
    provenAt: 0,
  };
  const perform = (method: OperationName) => (value: object) => {
    const operation = { case: `${method}Req`, value } as dto.RequestContent["operation"];
    // Passing the value through the schema turns a partial literal into a full message, as one
    // from a device would be.
    const request = dto.make(dto.RequestContentSchema, { operation }).operation.value;
    return switchboard.perform(method, request as Requests[OperationName], login);
  };
  return new Proxy({ userId: member.id } as ActingMember, {
    get: ({ userId }, name: keyof ActingMember) => (name === "userId" ? userId : perform(name)),
  });
}
