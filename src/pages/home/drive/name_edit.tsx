/** The names that a member gives in the drive, each on a page of its own. */
import { DriveFolderCreateAction, DriveNodeRenameAction } from "~/actions/drive/drive_node_changes";
import { nav } from "~/base/nav";
import { translator } from "~/base/text";
import { showErrorToast } from "~/base/toast";
import { performAndTell } from "~/common/perform_and_tell";
import type * as dto from "~/dto";
import { driveNodeName } from "~/store/drive/drive_node";
import type { DrivePlace } from "~/store/drive/drive_place";
import { showAppDialog } from "~/widgets/lm_dialog/app_dialog";
import { CommonConfirmDialog } from "~/widgets/lm_dialog/CommonConfirmDialog";

const field = { maxLength: 128, maxLines: 5, isName: true };

/** Asks for the name of a new folder. The page closes once the folder is there. */
export function driveFolderCreate(place: DrivePlace): void {
  const t = translator("pages.home.drive.new_directory_page");
  const { id } = nav.push("/common/text_edit", {
    ...field,
    title: t("new_directory", "新建文件夹"),
    placeholder: t("new_directory_name", "输入文件夹名称"),
    saveText: t("common.confirm", "确定"),
    onSave: async (name: string) => {
      if (!name) return showErrorToast(t("directory_name_empty", "请输入文件夹名称"));
      const { ok } = await performAndTell(new DriveFolderCreateAction({ name, place }), {
        done: t("create_directory.success", "创建成功"),
        failed: t("create_directory.failed", "创建失败"),
      });
      if (ok) nav.close(id);
    },
  });
}

/** Shows a name as a whole, to be changed if `place` says where the node lies. */
export function driveNodeRename(node: dto.DriveNode, place?: DrivePlace): void {
  const t = translator("pages.home.drive.rename_page");
  const initText = driveNodeName(node);
  if (!place) {
    nav.push("/common/text_edit", { ...field, title: t("file_name", "文件名称"), initText });
    return;
  }
  const { id } = nav.push("/common/text_edit", {
    ...field,
    title: t("rename", "重命名"),
    placeholder: t("new_name", "输入文件名称"),
    initText,
    onSave: async (typed: string) => {
      if (!typed) return showErrorToast(t("name_empty", "请输入新的文件名称"));
      const name = await withTypeAsked(typed, initText);
      if (name === undefined) return;
      const { ok } = await performAndTell(new DriveNodeRenameAction({ node, place, name }), {
        done: t("rename_file.success", "文件重命名成功"),
        failed: t("rename_file.failed", "文件重命名失败"),
      });
      if (ok) nav.close(id);
    },
  });
}

/** A name with another ending may keep the former one. Nothing when the member leaves the question. */
async function withTypeAsked(name: string, formerName: string): Promise<string | undefined> {
  const t = translator("pages.home.drive.rename_page");
  const newSuffix = suffixOf(name);
  const oldSuffix = suffixOf(formerName);
  if (newSuffix === oldSuffix) return name;
  const keepsType = await showAppDialog<boolean>((close) => (
    <CommonConfirmDialog
      title={t("rename", "重命名")}
      content={t("confirm_change_file", "该操作将更改文件类型？更改后，文件操作可能受影响！")}
      confirmText={t("use_old_suffix", "继续使用 {{oldSuffix}}", { variables: { oldSuffix } })}
      cancelText={t("use_new_suffix", "使用 {{newSuffix}}", { variables: { newSuffix } })}
      onAnswer={close}
    />
  ));
  if (keepsType === undefined) return undefined;
  return keepsType ? name.slice(0, name.length - newSuffix.length) + oldSuffix : name;
}

/** From the last dot on, as in ".pdf"; "" without one. */
function suffixOf(name: string): string {
  const dot = name.lastIndexOf(".");
  return dot < 0 ? "" : name.slice(dot);
}
