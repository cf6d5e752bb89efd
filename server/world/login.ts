import type * as dto from "../../src/dto";
import type { Member } from "./member";

/** One sign-in of a member on one device. */
export interface Login {
  readonly id: string;
  readonly member: Member;
  readonly device: Device;
  readonly info: dto.UserLoginInfo;
  /** How many sockets the login has open. */
  connections: number;
}

export interface Device {
  readonly id: string;
  info: dto.UserDeviceInfo;
  lastLogin?: Login;
}

/** What lets a login's requests in. A refresh adds one; the older lives on until it expires. */
export interface Token {
  readonly login: Login;
  readonly expiresAt: number;
}
