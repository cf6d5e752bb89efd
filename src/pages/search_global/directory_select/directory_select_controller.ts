import { useSyncExternalStore } from "react";
import { Listeners } from "~/base/listeners";
import type * as dto from "~/dto";
import { useController } from "~/widgets/navigator/entry";

/** The folders chosen so far, for both pages of the choice. */
class DirectorySelectController {
  /** In the order in which they were chosen. */
  chosen: readonly dto.DriveNode[];
  private readonly listeners = new Listeners();
  readonly listen = this.listeners.add;

  constructor({ selected }: { readonly selected: readonly dto.DriveNode[] }) {
    this.chosen = selected;
  }

  /** Chooses a folder, or takes it back. */
  toggle(folder: dto.DriveNode): void {
    const others = this.chosen.filter(({ driveNodeId }) => driveNodeId !== folder.driveNodeId);
    this.chosen = others.length < this.chosen.length ? others : [...others, folder];
    this.listeners.tell();
  }
}

export function useDirectorySelect() {
  const controller = useController("/searchGlobal/directories", DirectorySelectController);
  const chosen = useSyncExternalStore(controller.listen, () => controller.chosen);
  return { controller, chosen };
}
