import { serverNowMs } from "~/base/clock";
import { rtcInvitationsExpire } from "~/store/calls/rtc_invitation";
import type { VamuxContext } from "~/store/records";
import { onStoreReset, updateState } from "~/store/store";
import { storeEffect } from "~/store/store_effect";

/** Who doesn't answer an invitation to a call in time isn't asked any more. */
export function rtcInvitationKeep(): void {
  onStoreReset(
    storeEffect(nextExpiry, (expiresAt) => {
      if (expiresAt === undefined) return undefined;
      const expire = () => updateState((state) => rtcInvitationsExpire(state, expiresAt));
      const timer = setTimeout(expire, expiresAt - serverNowMs());
      return () => clearTimeout(timer);
    }),
  );
}

function nextExpiry({ uiGlobal }: VamuxContext): number | undefined {
  return uiGlobal.rtcRoomInvitationList
    .map(({ invitation }) => Number(invitation.invitationExpiresAt))
    .min();
}
