/** The way back in for someone who has forgotten the password: a code to an address of theirs. */
import { defaultApiClient, type RequestOf, serverPasswordHash, throwingApiClient } from "~/api";
import { QuietRefusal } from "~/base/refusal";
import type * as dto from "~/dto";
import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";

/** An account with a code that was sent to one of its addresses. */
export type ForgetProof = NonNullable<
  RequestOf<"userLoginPasswordForgetVerify">["userLoginPasswordForgetVerify"]
>;

/** Asks which addresses of an account can get a code. */
export class PasswordForgetAction extends action<
  { account: string },
  dto.UserLoginPasswordForgetResp
>() {}
export class PasswordForgetVerifyAction extends action<{ proof: ForgetProof }>() {}
export class PasswordForgetResetAction extends action<{
  proof: ForgetProof;
  newPassword: string;
}>() {}

export function passwordForgetReducersRegister() {
  registerReducer(PasswordForgetAction, ({ account }) =>
    throwingApiClient.userLoginPasswordForget({ handle: account }),
  );
  registerReducer(PasswordForgetVerifyAction, async ({ proof }) => {
    await throwingApiClient.userLoginPasswordForgetVerify({ userLoginPasswordForgetVerify: proof });
  });
  registerReducer(PasswordForgetResetAction, async ({ proof, newPassword }) => {
    const answer = await defaultApiClient.userLoginPasswordForgetReset({
      userLoginPasswordForgetVerify: proof,
      newPasswordHash: await serverPasswordHash(newPassword),
    });
    if (!answer) throw new QuietRefusal();
  });
}
