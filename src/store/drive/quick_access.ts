import type * as dto from "~/dto";
import type { VamuxContext } from "~/store/records";

/** Takes the folders of quick access over from the server. An older answer may come later. */
export function quickAccessTake(
  state: VamuxContext,
  quickAccess: dto.DriveNodeQuickAccess,
  quickAccessNodes: readonly dto.DriveNode[],
): VamuxContext {
  const known = state.drive.quickAccess?.driveNodeQuickAccessVersion ?? 0n;
  if (quickAccess.driveNodeQuickAccessVersion < known) return state;
  return state.with({ drive: state.drive.with({ quickAccess, quickAccessNodes }) });
}

/** Absent as long as nobody knows. */
export function isInQuickAccess(
  { drive }: VamuxContext,
  { driveNodeId }: dto.DriveNode,
): boolean | undefined {
  return drive.quickAccess?.driveNodeIdList.includes(driveNodeId);
}
