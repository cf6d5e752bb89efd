/** Who may do what with the folders and files of the drive. */
import { throwingApiClient } from "~/api";
import type * as dto from "~/dto";
import { driveNodeChanges } from "~/store/drive/drive_place";
import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";
import { changing } from "./drive_node_changes";

interface OfNode {
  readonly node: dto.DriveNode;
}

/** Changes what one of them may do. `DRIVE_ACCESS_NONE` takes it away, `DRIVE_ACCESS_OWNER` makes them the owner. */
export class DriveAccessUpdateAction extends action<OfNode & { entry: dto.DriveNodeAccess }>() {}

/** Gives access to all of them, or to nobody. Nobody loses by it: who may do more already keeps that. */
export class DriveAccessGrantAction extends action<
  OfNode & { entries: readonly dto.DriveNodeAccess[] }
>() {}

export function driveAccessReducersRegister() {
  registerReducer(DriveAccessUpdateAction, ({ node, entry }) => accessUpdate(node, [entry]));

  registerReducer(DriveAccessGrantAction, async ({ node, entries }) => {
    const { driveNodeId } = node;
    const { resultList } = await throwingApiClient.driveNodeAccessGet({ driveNodeId });
    const hasAsMuch = ({ type, id, access: wanted }: dto.DriveNodeAccess) =>
      resultList.some(
        ({ access }) => access.type === type && access.id === id && access.access >= wanted,
      );
    const news = entries.filter((entry) => !hasAsMuch(entry));
    if (news.length > 0) await accessUpdate(node, news);
  });
}

async function accessUpdate(
  node: dto.DriveNode,
  accessList: readonly dto.DriveNodeAccess[],
): Promise<void> {
  const { driveNodeId } = node;
  await changing(driveNodeChanges(node), () =>
    throwingApiClient.driveNodeAccessUpdate({ driveNodeId, accessList: [...accessList] }),
  );
}
