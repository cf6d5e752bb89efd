import { sharedApiContext } from "./session";

/** Completes an address that begins at the server's own. */
export function absoluteBackendUrl(url: string): string {
  return url.startsWith("/") ? sharedApiContext().appInfo.backendUrl + url : url;
}
