/*
 * Sends verification codes by phone or email. An address given in the request is used as it is;
 * when it is empty, the token from the password recovery stands in for an address that the client
 * only knows in part.
 */
import type { GuestOperations } from "../operation";
import { Refusal } from "../refusal";
import { codeLength, sendCode } from "../world/codes";
import type { World } from "../world/world";

export const codeGuestOperations = {
  userPhoneCodeGet: ({ world }, { phone, phoneAuthToken, phoneCodeUsage }) => ({
    phoneCodeId: sendCode(world, phone || addressBehind(world, phoneAuthToken), phoneCodeUsage),
    phoneCodeLength: codeLength,
  }),

  userEmailCodeGet: ({ world }, { email, emailAuthToken, emailCodeUsage }) => ({
    emailCodeId: sendCode(world, email || addressBehind(world, emailAuthToken), emailCodeUsage),
    emailCodeLength: codeLength,
  }),
} satisfies GuestOperations;

function addressBehind(world: World, token: string): string {
  const address = world.hiddenAddresses.get(token);
  // An unknown token and a token without an address behind it are refused alike.
  if (!address) throw new Refusal("请重新开始验证");
  return address;
}
