/**
 * What was wanted can't be done. A handler throws it: who performs the action gets the reason, and when
 * nobody waits the app shows it.
 */
export class Refusal extends Error {
  /** In words for the member, where there is something particular to say. */
  constructor(readonly reason?: string) {
    super(reason);
  }
}

/** The same where the screen says so already, or nobody needs to know. */
export class QuietRefusal extends Refusal {}

export function refusalOf(error: unknown): string | undefined {
  return error instanceof Refusal ? error.reason : undefined;
}
