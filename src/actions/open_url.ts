import { linkAddress } from "~/base/link_address";
import { logInfo } from "~/base/log";
import { translate } from "~/base/text";
import { showErrorToast } from "~/base/toast";
import { platform } from "~/platform";
import { appLinkFollow, isAppLink, isServerLink, serverLinkFollow } from "./app_link";

/** Links about which the server is being asked. Another tap on one opens nothing more. */
const underWay = new Set<string>();

/** Opens a link, whatever its source: in the app where it leads there, or else beside it. Never fails. */
export async function openUrl(link: string, onFound?: () => void): Promise<void> {
  if (underWay.has(link)) return;
  underWay.add(link);
  try {
    await follow(link, onFound);
  } catch (error) {
    logInfo(`a link leads nowhere: ${error}`); // whatever the server refuses ends there
  } finally {
    underWay.delete(link);
  }
}

/** Whether it is one of ours, which opens nothing beside the app. */
export function leadsIntoApp(link: string): boolean {
  const address = linkAddress(link);
  if (!address) return false;
  const url = new URL(address);
  return isAppLink(url) || isServerLink(url);
}

async function follow(link: string, onFound?: () => void): Promise<void> {
  const address = linkAddress(link);
  const url = address ? new URL(address) : undefined;
  if (!url || isAppLink(url)) {
    // The system would only bring one of ours back.
    if (url && (await appLinkFollow(url, onFound))) return;
    showErrorToast(translate("common.launch_url_error", "打开网址失败"));
    return;
  }
  if (isServerLink(url) && (await serverLinkFollow(url, onFound))) return;
  platform.openInBrowser(url.href); // browsers want it right after the tap
}
