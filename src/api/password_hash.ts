import { passwordHash } from "~/base/digest";
import { sharedApiContext } from "./session";

/** What the server gets in the place of a password. Fails when it wants a digest that we don't know. */
export function serverPasswordHash(password: string): Promise<string> {
  const { userLoginPasswordHashAlgorithm, userLoginPasswordHashSalt } =
    sharedApiContext().appInfo.init;
  return passwordHash(password, userLoginPasswordHashAlgorithm, userLoginPasswordHashSalt);
}
