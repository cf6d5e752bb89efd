import { showOperationError } from "~/base/operation_error";
import { translate } from "~/base/text";
import { showInfoToast } from "~/base/toast";
import { platform } from "~/platform";

/** Puts a text on the clipboard and says so. An empty one leaves there what there is. */
export async function copyText(
  text: string,
  told = translate("common.copied", "已复制"),
): Promise<void> {
  if (!text) return;
  if (await platform.copyText(text)) showInfoToast(told);
  else showOperationError();
}
