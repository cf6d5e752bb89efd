import { translate } from "~/base/text";
import { showConfirmDialog } from "./lm_dialog/app_dialog";

/**
 * Asks whether to open an address that nobody tapped: anyone can bring one before the app, and browsers open
 * another page only after a tap.
 */
export function addressConfirm(address: string): Promise<boolean> {
  const title = translate("common.sharing_intent.open_url", "打开链接？");
  return showConfirmDialog({ title, content: address });
}
