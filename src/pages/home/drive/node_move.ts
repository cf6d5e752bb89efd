import { DriveNodesMoveAction } from "~/actions/drive/drive_move";
import { nav } from "~/base/nav";
import { translator } from "~/base/text";
import { showErrorToast, showSuccessToast } from "~/base/toast";
import type * as dto from "~/dto";
import { type Outcome, perform } from "~/store/store";

const t = translator("pages.home.drive.normal_space_page");

/** Lets the member choose where they go, and ask themselves who has access then. True once they have moved. */
export async function driveNodesMove(nodes: readonly dto.DriveNode[]): Promise<boolean> {
  let isMoved = false;
  const page = nav.push("/home/drive/pathSelect", {
    titleBuilder: (isSpaceChosen) =>
      isSpaceChosen ? t("move_to_directory", "移动到当前文件夹") : t("move_to", "移动到"),
    onConfirm: async ({ targetFolderId, close, isWanted }) => {
      isMoved = await moveTo(nodes, targetFolderId, isWanted);
      if (isMoved) close();
    },
  });
  await page.result;
  return isMoved;
}

async function moveTo(
  nodes: readonly dto.DriveNode[],
  driveParentNodeId: string,
  isWanted: () => boolean,
): Promise<boolean> {
  const outcome = await perform(new DriveNodesMoveAction({ nodes, driveParentNodeId, isWanted }));
  if (!outcome.value?.length) return driveMoveTell(outcome);
  if (!isWanted()) return false; // the member has thought better of it
  const confirming = nav.push("/home/drive/accessChangeConfirm", {
    driveParentNodeId,
    accessAfterMove: outcome.value,
  });
  return (await confirming.result) ?? false;
}

/** Says whether it has worked, and gives that. */
export function driveMoveTell({ ok, reason }: Outcome<unknown>): boolean {
  if (ok) showSuccessToast(t("move.success", "移动成功"));
  else showErrorToast(reason ?? t("move.failed", "移动失败"));
  return ok;
}
