import { translate } from "~/base/text";
import { showErrorToast } from "~/base/toast";
import { platform } from "~/platform";
import { appLinkOpen } from "./app_link";

/** Opens a link outside of the app, whatever its source. */
export function openUrl(link: string): void {
  const address = linkAddress(link);
  const isOurs = address?.startsWith("lumora:");
  if (address && !isOurs) platform.openInBrowser(address);
  // The system would only bring one of ours back.
  else if (!address || !appLinkOpen(new URL(address))) {
    showErrorToast(translate("common.launch_url_error", "打开网址失败"));
  }
}

/** They would act with the rights of this app, or read what lies on the device. */
const refusedSchemes = /^(javascript|data|blob|file|content|intent):$/;

/** The address that a link leads to, which people write without "http://" too. */
export function linkAddress(link: string): string | undefined {
  const written = parse(link);
  // What stands before the colon of "a.io:80" is no scheme.
  const hasScheme = written && !/\.|^localhost:/.test(written.protocol);
  const url = hasScheme ? written : parse(`http://${link.trim()}`);
  return url && !refusedSchemes.test(url.protocol) ? url.href : undefined;
}

const parse = (text: string) => (URL.canParse(text) ? new URL(text) : undefined);
