/*
 * Waits for the earliest expiry among the invitations in the state, then has the state expire them
 * as of that time. The wait follows the state through a session effect.
 */
import { whenPassed } from "~/base/clock";
import { rtcInvitationsExpire } from "~/store/calls/rtc_invitation";
import type { VamuxContext } from "~/store/records";
import { updateState } from "~/store/store";
import { sessionEffect } from "~/store/store_effect";

/** Who doesn't answer an invitation to a call in time isn't asked any more. */
export function rtcInvitationKeep(): void {
  sessionEffect(nextExpiry, (expiresAt) => {
    if (expiresAt === undefined) return;
    return whenPassed(expiresAt, () =>
      updateState((state) => rtcInvitationsExpire(state, expiresAt)),
    );
  });
}

/**
 * With expiries 5000 and 8000 this gives 5000; an empty list gives undefined, and nothing is
 * waited for.
 */
function nextExpiry({ uiGlobal }: VamuxContext): number | undefined {
  return uiGlobal.rtcRoomInvitationList
    .map(({ invitation }) => Number(invitation.invitationExpiresAt))
    .min();
}
