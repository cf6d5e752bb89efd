/** The app's own links: `lumora://client/v1/chat/open/ID?orgCode=CODE`. */
import { GoToChatAction } from "~/actions/messages/go_to_chat";
import { getOrg } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { currentState, emit } from "~/store/store";

/** Opens a chat of this organisation. */
export function chatLink(state: VamuxContext, chatId: string): string {
  const orgCode = orgCodeOf(state);
  const query = orgCode ? `?${new URLSearchParams({ orgCode })}` : "";
  return `lumora://client/v1/chat/open/${chatId}${query}`;
}

/** False when it leads nowhere in this app. */
export function appLinkOpen(link: URL): boolean {
  // Older web views find no host in an address of a scheme that they don't know.
  const { host, pathname, searchParams } = new URL(link.href.replace(link.protocol, "http:"));
  const [, chatId] = /^\/v1\/chat\/open\/([^/]+)$/.exec(pathname) ?? [];
  const orgCode = searchParams.get("orgCode");
  if (host !== "client" || !chatId) return false;
  if (orgCode && orgCode !== orgCodeOf(currentState())) return false;
  emit(new GoToChatAction({ chatId: decodeURIComponent(chatId) }));
  return true;
}

function orgCodeOf(state: VamuxContext): string | undefined {
  return getOrg(state, "0")?.orgBase?.orgCode;
}
