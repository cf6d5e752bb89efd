import { isServerRefusal } from "~/api";
import { linkAddress } from "~/base/link_address";
import { logInfo } from "~/base/log";
import { nav } from "~/base/nav";
import { refusalOf } from "~/base/refusal";
import { translate } from "~/base/text";
import { showErrorToast } from "~/base/toast";
import { platform } from "~/platform";
import { appLinkTarget, isAppLink, isServerLink, serverLinkTarget } from "./app_link";

interface LinkOptions {
  /** Called before another page opens, once it is known which. */
  readonly onFound?: () => void;
  /** Asked before anything opens beside the app. */
  readonly mayLeave?: (address: string) => Promise<boolean>;
  /** It may have started the app, whose first pages open meanwhile. */
  readonly isFromOutside?: boolean;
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
    await follow(link, options);
    return true;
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

async function follow(
  link: string,
  { onFound, mayLeave, isFromOutside = false }: LinkOptions,
): Promise<void> {
  const address = linkAddress(link);
  const url = address ? new URL(address) : undefined;
  const page = nav.topPage;
  const target = url && (await targetOf(url));
  const hasGoneOn = nav.topPage !== page && !isFromOutside;
  if (hasGoneOn) return;
  if (target) {
    if (!target.isSheet) onFound?.();
    target.open();
  } else if (!url || isAppLink(url)) {
    // The system would only bring one of ours back.
    showErrorToast(translate("common.launch_url_error", "打开网址失败"));
  } else if (!mayLeave || (await mayLeave(url.href))) {
    platform.openInBrowser(url.href); // browsers want it right after the tap
  }
}

function targetOf(url: URL) {
  if (isAppLink(url)) return appLinkTarget(url);
  return isServerLink(url) ? serverLinkTarget(url) : undefined;
}
