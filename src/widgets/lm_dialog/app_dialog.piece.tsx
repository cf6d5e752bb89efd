/*
 * Sample buttons that open the app's dialogs with fixed texts, where the confirm sample also
 * reports its answer through `tell`.
 */
import { button, row, tell } from "~/gallery/arrange";
import { longName } from "~/gallery/people";
import { showConfirmDialog, showInfoDialog } from "./app_dialog";
import { openPasswordDialog } from "./PasswordDialog";

export const piece = row(
  button("confirm", async () =>
    tell(await showConfirmDialog({ title: "退出登录？", content: longName })),
  ),
  button("only a title", () => showConfirmDialog({ title: "退出登录？", confirmText: "退出" })),
  button("tell", () => showInfoDialog("温馨提醒", "你的设备时间与服务器时间相差较大。")),
  button("password", () =>
    openPasswordDialog({
      title: "入会密码",
      confirmLabel: "加入",
      // Asynchronous like a real check; the comparison is exact, so an added space already gives
      // false.
      onConfirm: async (password) => password === "2468",
    }),
  ),
);
