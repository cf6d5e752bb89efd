import { Refusal } from "~/base/refusal";

const UNKNOWN_CODE = 400;

/** The failure of a remote call: the server's code and text, or one of the client's own two. */
export class ApiError extends Refusal {
  override readonly name = "ApiError";

  constructor(
    readonly code: number,
    readonly msg: string,
  ) {
    // When a call got lost on its way there are no words of the server.
    super(code === UNKNOWN_CODE ? undefined : msg);
    this.message = msg;
  }

  override toString(): string {
    return `ApiError(code=${this.code}, msg=${this.msg})`;
  }
}

/** The session is over: the token is unknown to the server, or it has expired. */
export const sessionEndCodes: readonly number[] = [40000004, 40000005];
export const verificationNeededCode = 40000011;
/** Nobody has ever signed in to the account. It needs a password of the member's own first. */
export const inactiveAccountCode = 40100006;
/** The change was made on top of an older version of the record. */
export const outdatedCode = 40000010;
/** Who wants to join the group is in it. */
export const alreadyMemberCode = 40203002;
/** Everybody who was to be added to the group is in it. */
export const nobodyToAddCode = 40203004;

/** Whatever went wrong between here and the server. */
export const unknownError = () => new ApiError(UNKNOWN_CODE, "Unknown Error");

/** True when the server itself has said no. */
export function isServerRefusal(error: unknown): error is ApiError {
  return error instanceof ApiError && error.code !== UNKNOWN_CODE;
}

export function toApiError(error: unknown): ApiError {
  return error instanceof ApiError ? error : unknownError();
}
