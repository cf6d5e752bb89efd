import { delayMs } from "~/base/delay";
import { nav } from "~/base/nav";
import { showOperationError } from "~/base/operation_error";
import type * as dto from "~/dto";
import { ApiError } from "./api_error";
import type { RequestOf } from "./procedures";

/** What the user entered, by the method that they chose. */
export type TwoFactorProof = NonNullable<
  RequestOf<"userTwoFactorAuthVerify">["userTwoFactorAuthVerify"]
>;

/** What the page "/two_factor_auth" is opened with. */
export interface TwoFactorPageProps {
  /** The methods to offer; the page asks the server when they aren't known. */
  readonly precheck?: dto.UserTwoFactorAuthPrecheck;
  /** Tries what the user entered. It never fails, and closes the page when that was right. */
  readonly onVerify: (proof: TwoFactorProof) => Promise<void>;
}

/**
 * Lets the user prove who they are, as often as they like, until `verify` gives a result. Gives
 * nothing when they leave the page without that.
 */
export async function passTwoFactor<R>(
  verify: (proof: TwoFactorProof) => Promise<R | undefined>,
  precheck?: dto.UserTwoFactorAuthPrecheck,
): Promise<R | undefined> {
  let busy = false;
  let result: R | undefined;
  const page = nav.push("/two_factor_auth", {
    precheck,
    async onVerify(proof) {
      if (busy) return;
      busy = true;
      try {
        result = await verify(proof);
        if (result !== undefined) nav.close(page.id);
      } catch (error) {
        await delayMs(500);
        if (error instanceof ApiError) showOperationError(error.reason);
      } finally {
        busy = false;
      }
    },
  });
  await page.result;
  return result;
}
