import { useDeadlineRefresh } from "~/common/useDeadlineRefresh";
import type * as dto from "~/dto";

interface MemberBan {
  /** Absent when it lasts for good. */
  readonly endsAt?: bigint;
}

/** What keeps someone from writing in a group; `undefined` once it has ended. */
export function useMemberBan(membership?: dto.ChatUserBase_GroupUserBase): MemberBan | undefined {
  const endsAt = membership?.temporaryBanExpiresAt;
  const isBannedYet = useDeadlineRefresh(endsAt);
  if (membership?.isPermanentlyBanned) return {}; // whatever end an earlier ban has left behind
  return isBannedYet ? { endsAt } : undefined;
}
