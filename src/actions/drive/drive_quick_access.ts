/** The folders that a member has at hand in the drive's tab. The server keeps them as one list with a version. */
import { versionedChange } from "~/actions/versioned_change";
import { throwingApiClient } from "~/api";
import * as dto from "~/dto";
import { quickAccessTake } from "~/store/drive/quick_access";
import { action } from "~/store/event_bus";
import { currentState, registerReducer, updateState } from "~/store/store";

/**
 * Replaces the stored list, its version and its folders with what the server answers.
 */
export class DriveQuickAccessLoadAction extends action() {}

/** Adds a folder at the end, or takes it out. */
export class DriveQuickAccessChangeAction extends action<{
  folder: dto.DriveNode;
  isIncluded: boolean;
}>() {}

export function driveQuickAccessReducersRegister() {
  registerReducer(DriveQuickAccessLoadAction, quickAccessLoad);

  registerReducer(DriveQuickAccessChangeAction, ({ folder, isIncluded }) => {
    const { driveNodeId } = folder;
    const send = async () => {
      // The update below sends the whole id list, so building it before anything was loaded would
      // leave out the folders already kept there.
      if (!currentState().drive.quickAccess) await quickAccessLoad();
      const { quickAccess = dto.emptyOf(dto.DriveNodeQuickAccessSchema), quickAccessNodes } =
        currentState().drive;
      // Nothing is sent when the list is already as wanted: for a folder in it and `isIncluded`
      // true, both sides are true and the handler ends here.
      if (quickAccess.driveNodeIdList.includes(driveNodeId) === isIncluded) return;

      const others = quickAccess.driveNodeIdList.filter((id) => id !== driveNodeId);
      const driveNodeIdList = isIncluded ? [...others, driveNodeId] : others;
      // The request carries the version that the list was read with. The answer brings the next
      // one, which is stored with the new ids so that a later change builds on it.
      const { driveNodeQuickAccessVersion } = await throwingApiClient.driveNodeQuickAccessUpdate({
        driveNodeQuickAccess: dto.change(quickAccess, { driveNodeIdList }),
      });
      const changed = dto.change(quickAccess, { driveNodeIdList, driveNodeQuickAccessVersion });
      // Ids and nodes are stored side by side, so the folder has to go into or out of both, at the
      // same end.
      const otherNodes = quickAccessNodes.filter((node) => node.driveNodeId !== driveNodeId);
      updateState((state) =>
        quickAccessTake(state, changed, isIncluded ? [...otherNodes, folder] : otherNodes),
      );
    };
    return versionedChange("drive quick access", send, quickAccessLoad);
  });
}

async function quickAccessLoad(): Promise<void> {
  const { driveNodeQuickAccess, driveNodeList } = await throwingApiClient.driveNodeQuickAccessGet(
    {},
  );
  updateState((state) => quickAccessTake(state, driveNodeQuickAccess, driveNodeList));
}
