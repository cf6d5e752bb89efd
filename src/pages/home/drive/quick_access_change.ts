/*
 * Makes the menu entry that flips a folder's place in quick access, and carries out the change
 * when it is tapped. The entry is built from the present state, while the tap asks for the
 * opposite one. The outcome is told in a message: success has one wording for each direction,
 * failure a single one for both.
 */
import { DriveQuickAccessChangeAction } from "~/actions/drive/drive_quick_access";
import { translator } from "~/base/text";
import { whileLoading } from "~/base/while_loading";
import { iconThunderbolt, iconThunderboltDisable } from "~/common/icons";
import { performAndTell } from "~/common/perform_and_tell";
import type * as dto from "~/dto";
import type { PopupEntry } from "~/widgets/popup_menu/PopupMenu";

const t = translator("pages.home.drive");

/** The entry of a folder's menu that adds it to quick access, or takes it out. */
export function quickAccessEntry(folder: dto.DriveNode, isIncluded: boolean): PopupEntry {
  // The flag is turned round here: a folder already listed comes with true, and the tap sends
  // false to take it out.
  const onTap = () => void quickAccessChange(folder, !isIncluded);
  return isIncluded
    ? {
        label: t("widgets.file_popup_menu.remove_from_quick_access_list", '从"快速访问"移除'),
        icon: iconThunderboltDisable,
        onTap,
      }
    : {
        label: t("widgets.file_popup_menu.add_to_quick_access_list", '添加到"快速访问"'),
        icon: iconThunderbolt,
        onTap,
      };
}

/**
 * In contrast to `quickAccessEntry`, `isIncluded` is here the state that is wanted.
 */
async function quickAccessChange(folder: dto.DriveNode, isIncluded: boolean): Promise<void> {
  const change = performAndTell(new DriveQuickAccessChangeAction({ folder, isIncluded }), {
    done: isIncluded
      ? t("quick_access_update.success", '已添加到"快速访问"')
      : t("quick_access_update.success.remove", '已从"快速访问"中移除'),
    failed: t("quick_access_update.failed", "更新快速访问列表失败"),
  });
  await whileLoading(change);
}
