/** What can be done with folders and files, with the questions before and the words after. */
import {
  DriveNodesRemoveAction,
  DriveNodesRestoreAction,
  DriveNodesTrashAction,
} from "~/actions/drive/drive_node_changes";
import { translator } from "~/base/text";
import { showSuccessToast } from "~/base/toast";
import { whileLoading } from "~/base/while_loading";
import { performAndTell } from "~/common/perform_and_tell";
import type * as dto from "~/dto";
import { driveNodeName } from "~/store/drive/drive_node";
import type { DrivePlace } from "~/store/drive/drive_place";
import { showAppDialog, showConfirmDialog } from "~/widgets/lm_dialog/app_dialog";
import { TrashFileConfirmDialog } from "./TrashFileConfirmDialog";

type Nodes = readonly dto.DriveNode[];

const t = translator("pages.home.drive.normal_space_page");

/** True once they are in the trash. */
export async function driveNodesTrash(nodes: Nodes, place: DrivePlace): Promise<boolean> {
  // One set of variables serves both wordings; the one for a single node has no use for the count.
  const variables = namesOf(nodes);
  const isSure = await showConfirmDialog({
    title: t("delete_files", "删除项目"),
    content:
      nodes.length === 1
        ? t("confirm_delete_file", "删除的项目将进入你的回收站！是否删除项目：{{fileName}} ?", {
            variables,
          })
        : t(
            "confirm_delete_files",
            '删除的项目将进入你的回收站！是否删除 "{{fileName}}"等共 {{fileCount}} 个项目？',
            { variables },
          ),
  });
  // A refusal gives false just as a failed action does, so a caller can't tell the two apart and
  // simply treats the nodes as still there.
  if (!isSure) return false;
  // The action starts here, after the answer, and whileLoading is handed the promise already under
  // way. The question itself is thus not covered by the loading display.
  const trash = performAndTell(new DriveNodesTrashAction({ nodes, place }), {
    done: t("file_delete.success", "删除成功"),
    failed: t("file_delete.failed", "删除失败"),
  });
  return (await whileLoading(trash)).ok;
}

/** True once they are gone for good. */
export async function driveNodesRemove(nodes: Nodes): Promise<boolean> {
  // Runs the same course as driveNodesTrash, but the question warns that nothing can be brought
  // back. No place is needed, as the action takes the nodes alone.
  const variables = namesOf(nodes);
  const isSure = await showConfirmDialog({
    title: t("delete_files", "删除项目"),
    content:
      nodes.length === 1
        ? t(
            "confirm_delete_file_permanently",
            "彻底删除该项目后，将无法恢复! 是否彻底删除项目：{{fileName}} ?",
            { variables },
          )
        : t(
            "confirm_delete_files_permanently",
            '彻底删除项目后,将无法恢复! 是否彻底删除 "{{fileName}}"等共 {{fileCount}} 个项目?',
            { variables },
          ),
  });
  if (!isSure) return false;
  const remove = performAndTell(new DriveNodesRemoveAction({ nodes }), {
    done: t("file_delete_permanently.success", "彻底删除成功"),
    failed: t("file_delete_permanently.failed", "彻底删除失败"),
  });
  return (await whileLoading(remove)).ok;
}

/** True once they are out of the trash. The member has read then which ones aren't where they were. */
export async function driveNodesRestore(nodes: Nodes): Promise<boolean> {
  // No words for success are given here, because they have to wait until the dialog below is
  // closed.
  const restore = performAndTell(new DriveNodesRestoreAction({ nodes }), {
    failed: t("restore.failed", "恢复失败"),
  });
  const { value: moved } = await whileLoading(restore);
  // Tells a missing value from an empty list: an empty array is truthy and passes, meaning that no
  // node has to be named in the dialog.
  if (!moved) return false;
  if (moved.length > 0) {
    await showAppDialog((close) => <TrashFileConfirmDialog nodes={moved} onClose={close} />);
  }
  // Comes after the awaited dialog, so the toast doesn't appear while the member is still reading.
  showSuccessToast(t("restore.success", "恢复成功"));
  return true;
}

/**
 * Names only the first node and counts them all: three nodes led by "a.pdf" give "a.pdf" and 3.
 * For an empty list the name is "" and the count 0.
 */
function namesOf(nodes: Nodes) {
  const [first] = nodes;
  return { fileName: first ? driveNodeName(first) : "", fileCount: nodes.length };
}
