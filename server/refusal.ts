/** The codes that the client treats in a way of its own. Any other failure is `failed`. */
const refusalCodes = {
  sessionUnknown: 40000004,
  versionConflict: 40000010,
  verificationNeeded: 40000011,
  accountInactive: 40100006,
  alreadyInGroup: 40203002,
  nobodyToAdd: 40203004,
  groupDisbanded: 40203005,
  roomEnded: 40300002,
  failed: 50000000,
} as const;

/** An operation's "no", with the text that the member reads. */
export class Refusal extends Error {
  override readonly name = "Refusal";
  readonly code: number;

  constructor(message: string, reason: keyof typeof refusalCodes | number = "failed") {
    super(message);
    this.code = typeof reason === "number" ? reason : refusalCodes[reason];
  }
}
