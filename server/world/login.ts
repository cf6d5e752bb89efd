import type * as dto from "~/dto";
import type { Member } from "./member";

/** One sign-in of a member on one device. */
export interface Login {
  readonly id: string;
  readonly member: Member;
  readonly device: Device;
  info: dto.UserLoginInfo;
  /** When the member last gave a second factor here. */
  provenAt: number;
}

export interface Device {
  readonly id: string;
  info: dto.UserDeviceInfo;
  lastLogin?: Login;
}

/** A sign-in on another device that waits until the member allows or refuses it on his phone. */
export interface WaitingLogin {
  readonly deviceInfo: dto.DeviceInfo;
  readonly clientInfo: dto.ClientInfo;
  readonly expiresAt: number;
  /** Whose phone is asked, or has scanned the code. */
  member?: Member;
  /** Without credentials when the phone refused. */
  answer?: { readonly userAuthInfo?: dto.UserAuthInfo };
}

/** What lets a login's requests in. A refresh adds one; the older lives on until it expires. */
export interface Token {
  readonly login: Login;
  readonly expiresAt: number;
}
