import type * as dto from "../../src/dto";
import type { Membership } from "./chat";

export interface Member {
  readonly id: string;
  base: dto.UserBase;
  readonly account: Account;
  /** By chat id. */
  readonly chats: Map<string, Membership>;
  /** All that was ever pushed to the member, in order: entry n has the sequence id n + 1. */
  readonly inbox: dto.Msg[];
}

/** What a member signs in with. Phone numbers are kept as "+" and digits. */
export interface Account {
  phone: string;
  username: string;
  email: string;
  /** Of the digest that the client sends in place of the password. */
  passwordDigest: Buffer;
}
