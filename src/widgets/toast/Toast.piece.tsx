/*
 * Buttons that raise each kind of toast, two of them with texts that are hard to break into lines.
 */
import {
  hideLoading,
  showErrorToast,
  showInfoToast,
  showLoading,
  showSuccessToast,
} from "~/base/toast";
import { button, row } from "~/gallery/arrange";
import { longName } from "~/gallery/people";

export const piece = row(
  button("error", () => showErrorToast("网络连接失败，请检查网络设置后重试")),
  button("info", () => showInfoToast("已复制")),
  button("success", () => showSuccessToast("保存成功")),
  button("loading", () => {
    showLoading("加载中");
    // Nothing else here ends the loading toast, so it is hidden after 1.5 seconds.
    setTimeout(hideLoading, 1500);
  }),
  button("without a comma", () => showErrorToast("当前客户端已被管理员禁止使用请联系管理员")),
  button("long", () => showInfoToast(`${longName} cannot be reached at the moment. ${longName}`)),
);
