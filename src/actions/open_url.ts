import { isServerRefusal } from "~/api";
import { linkAddress } from "~/base/link_address";
import { logInfo } from "~/base/log";
import { refusalOf } from "~/base/refusal";
import { translate } from "~/base/text";
import { showErrorToast } from "~/base/toast";
import { platform } from "~/platform";
import { appLinkFollow, isAppLink, isServerLink, serverLinkFollow } from "./app_link";

interface LinkOptions {
  /** Called once it is known where the link leads, and before the app goes there. */
  readonly onFound?: () => void;
  /** Asked before anything opens beside the app. */
  readonly mayLeave?: (address: string) => Promise<boolean>;
}

/** Links about which the server is being asked. Another tap on one opens nothing more. */
const underWay = new Set<string>();

/**
 * Opens a link, whatever its source: in the app where it leads there, or else beside it. Never fails. False
 * when the server couldn't be asked, and another try may help.
 */
export async function openUrl(link: string, options: LinkOptions = {}): Promise<boolean> {
  if (underWay.has(link)) return true;
  underWay.add(link);
  try {
    return await follow(link, options);
  } catch (error) {
    logInfo(`a link leads nowhere: ${error}`);
    if (isServerRefusal(error)) return true; // what the link stood for is gone, and that ends there
    const reason = refusalOf(error);
    showErrorToast(
      reason ?? translate("common.no_connection", "连接已断开，请检查当前设备的网络设置"),
    );
    return reason !== undefined;
  } finally {
    underWay.delete(link);
  }
}

async function follow(link: string, { onFound, mayLeave }: LinkOptions): Promise<boolean> {
  const address = linkAddress(link);
  const url = address ? new URL(address) : undefined;
  if (!url || isAppLink(url)) {
    // The system would only bring one of ours back.
    const isFollowed = url && (await appLinkFollow(url, onFound));
    if (!isFollowed) showErrorToast(translate("common.launch_url_error", "打开网址失败"));
    return true;
  }
  if (isServerLink(url) && (await serverLinkFollow(url, onFound))) return true;
  const isWanted = !mayLeave || (await mayLeave(url.href));
  if (isWanted) platform.openInBrowser(url.href); // browsers want it right after the tap
  return true;
}
