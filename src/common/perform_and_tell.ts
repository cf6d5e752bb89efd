import { showOperationError } from "~/base/operation_error";
import { showSuccessToast } from "~/base/toast";
import type { Action } from "~/store/event_bus";
import { type Outcome, perform } from "~/store/store";

interface Words {
  /** Without it success shows by itself. */
  readonly done?: string;
  /** For what has no reason of its own. Without it the usual word says so. */
  readonly failed?: string;
}

/** Lets an action happen, and tells the member how it ended. */
export async function performAndTell<R>(
  action: Action<R>,
  { done, failed }: Words = {},
): Promise<Outcome<R>> {
  const outcome = await perform(action);
  if (!outcome.ok) showOperationError(outcome.reason ?? failed);
  else if (done) showSuccessToast(done);
  return outcome;
}
