/** Links that lead into the app, in messages, notifications and codes. */
import { RtcRoomCreateModalOpenAction } from "~/actions/calls/room_sheet";
import { GoToChatAction } from "~/actions/messages/go_to_chat";
import { loginConfirmOpen } from "~/actions/session/login_confirm";
import { throwingApiClient } from "~/api";
import { nav } from "~/base/nav";
import { Refusal } from "~/base/refusal";
import * as dto from "~/dto";
import { platform } from "~/platform";
import { getOrg } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { currentState, emit } from "~/store/store";

const POST_TIMEOUT_MS = 15_000;

/** Where a link leads. */
interface LinkTarget {
  open(): void;
  /** What has read the link stays open beneath it. */
  readonly isSheet?: boolean;
}

/** Opens a chat, for members of this organisation. */
export function chatLink(state: VamuxContext, chatId: string): string {
  const orgCode = orgCodeOf(state);
  const query = orgCode ? `?${new URLSearchParams({ orgCode })}` : "";
  return `lumora://client/v1/chat/open/${chatId}${query}`;
}

export const isAppLink = ({ protocol }: URL) => protocol === "lumora:";

/** Where a link of the app's own scheme leads, if anywhere. */
export async function appLinkTarget(link: URL): Promise<LinkTarget | undefined> {
  // Older web views find no host in an address whose scheme they don't know.
  const { host, pathname, searchParams } = new URL(link.href.replace(link.protocol, "http:"));
  if (host !== "client") return undefined;
  const argumentOf = (path: string) =>
    pathname.startsWith(path) ? /^[^/]+$/.exec(pathname.slice(path.length))?.[0] : undefined;

  const chatId = argumentOf("/v1/chat/open/");
  const orgCode = searchParams.get("orgCode");
  if (chatId && (!orgCode || orgCode === orgCodeOf(currentState()))) {
    return { open: () => emit(new GoToChatAction({ chatId })) };
  }
  const userSession = argumentOf("/v1/user/share-session/");
  if (userSession) return sharedUser(userSession);
  const groupSession = argumentOf("/v1/chat/group/share-session/");
  return groupSession ? sharedGroup(groupSession) : undefined;
}

/** The server that I am signed in to knows what it stands for. */
export function isServerLink({ origin, pathname }: URL): boolean {
  const { backendUrl } = currentState().appInfo;
  return backendUrl !== "" && origin === new URL(backendUrl).origin && pathname.startsWith("/app/");
}

/** Where such a link leads, unless it is for a browser. Fails when the server can't be asked or refuses. */
export async function serverLinkTarget(link: URL): Promise<LinkTarget | undefined> {
  const { code, msg, data } = (await linkPost(link.href)) ?? {};
  if (code && msg && typeof msg === "string") throw new Refusal(msg);
  if (code !== 0) return undefined;
  const { content_type: type, content } = data ?? {};
  const rtcRoomNumberId = content?.rtc_room_number_id;
  if (type === "RTC_ROOM_JOIN_URL" && isText(rtcRoomNumberId)) {
    const meeting = { isJoin: true, isJoinByRoomNumber: true, rtcRoomNumberId };
    return { open: () => emit(new RtcRoomCreateModalOpenAction(meeting)), isSheet: true };
  }
  const session = content?.session;
  if (!isText(session)) return undefined;
  switch (type) {
    case "USER_LOGIN_QR_CODE_URL":
      await throwingApiClient.userLoginQrCodeScan({ qrCodeSession: session });
      return { open: () => loginConfirmOpen(session, "QR_CODE_LOGIN_CONFIRM") };
    case "USER_SHARE_URL":
      return sharedUser(session);
    case "GROUP_SHARE_URL":
      return sharedGroup(session);
    default:
      return undefined;
  }
}

const isText = (value: unknown): value is string => typeof value === "string" && value !== "";

interface ServerLinkAnswer {
  readonly code?: unknown;
  /** Why the link leads nowhere any more, in words for the member. */
  readonly msg?: unknown;
  readonly data?: {
    readonly content_type?: unknown;
    readonly content?: { readonly session?: unknown; readonly rtc_room_number_id?: unknown };
  };
}

/** Nothing when the server answers with a page for browsers. */
async function linkPost(url: string): Promise<ServerLinkAnswer | undefined> {
  const answer = await postedText(url);
  try {
    return JSON.parse(answer);
  } catch {
    return undefined;
  }
}

async function postedText(url: string): Promise<string> {
  if (!platform.post) {
    const signal = AbortSignal.timeout(POST_TIMEOUT_MS);
    return (await fetch(url, { method: "POST", signal })).text();
  }
  const request = { url, headers: {}, body: new Uint8Array(), timeoutMs: POST_TIMEOUT_MS };
  return new TextDecoder().decode(await platform.post(request));
}

async function sharedUser(userShareSession: string): Promise<LinkTarget> {
  const { userId } = (await throwingApiClient.userGetByShareSession({ userShareSession })).user;
  return { open: () => emit(new GoToChatAction({ userId, moveToTop: true })) };
}

/** Members find themselves in the chat, others are asked whether they want to join. */
async function sharedGroup(groupJoinSession: string): Promise<LinkTarget> {
  const { chat } = await throwingApiClient.groupGetByJoinSession({ groupJoinSession });
  const { chatId } = chat;
  return {
    open: dto.isSet(chat, "chatUserBase")
      ? () => emit(new GoToChatAction({ chatId, moveToTop: true }))
      : () => nav.push("/home/message/qrCodeJoinGroupConfirm", { groupJoinSession, chat }),
  };
}

function orgCodeOf(state: VamuxContext): string | undefined {
  return getOrg(state, "0")?.orgBase?.orgCode;
}
