import { nav } from "~/base/nav";
import { translator } from "~/base/text";
import { iconScan, iconUserAdd } from "~/common/icons";
import { cameraAllow } from "~/widgets/camera/camera_capture";
import { groupCreate } from "~/widgets/group_create/group_create";
import { popupMenuShow } from "~/widgets/popup_menu/PopupMenu";

const t = translator("pages.home.message");

/** What one can begin from the home. */
export function plusMenuShow(button: HTMLElement): void {
  void popupMenuShow(button, [
    { label: t("scan", "扫一扫"), icon: iconScan, onTap: scan },
    { label: t("new_chat", "发起群聊"), icon: iconUserAdd, onTap: () => groupCreate() },
  ]);
}

async function scan(): Promise<void> {
  if (await cameraAllow()) nav.push("/home/message/qrCodeScanner");
}
