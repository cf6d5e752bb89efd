import type * as dto from "../../src/dto";
import type { Member } from "./member";

/** One sign-in of a member on one device. */
export interface Login {
  readonly id: string;
  readonly member: Member;
  readonly deviceInfo: dto.DeviceInfo;
  readonly clientInfo: dto.ClientInfo;
  readonly isAutoLogin: boolean;
}

/** What lets a login's requests in. A refresh adds one; the older lives on until it expires. */
export interface Token {
  readonly text: string;
  readonly login: Login;
  readonly expiresAt: number;
}
