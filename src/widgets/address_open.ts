import { openUrl } from "~/actions/open_url";
import { translate } from "~/base/text";
import { showConfirmDialog } from "./lm_dialog/app_dialog";

/**
 * Opens an address that nobody tapped, once the member agrees: anyone can bring one before the app, and
 * browsers open another page only after a tap.
 */
export async function addressOpen(address: string): Promise<void> {
  const title = translate("common.sharing_intent.open_url", "打开链接？");
  if (await showConfirmDialog({ title, content: address })) openUrl(address);
}
