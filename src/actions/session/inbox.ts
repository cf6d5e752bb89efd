/**
 * My inbox: everything that the server has for me, in one order. While connected it comes by pushes;
 * what was missed before is pulled, and until that is done pushes come too early.
 */

import { ChatListSnapshotSyncAction } from "~/actions/chat_list/chat_list_snapshot";
import { ChatReadToLatestAction } from "~/actions/chat_list/chat_unread";
import { CaughtUpAction } from "~/actions/connected";
import { OnlineDeviceListRefreshAction } from "~/actions/me/device";
import { UserProfileLoadAction } from "~/actions/me/user";
import {
  ConnectionState,
  type ConnectionStateUpdate,
  defaultApiClient,
  type PushUpdate,
  responseOf,
} from "~/api";
import { serverNowMs } from "~/base/clock";
import { oncePerTurn } from "~/base/debouncer";
import { delayMs } from "~/base/delay";
import * as dto from "~/dto";
import { MsgReceiveAction } from "~/store/entity_cache";
import { action } from "~/store/event_bus";
import { inboxApply, maxUserSeqIdRaise } from "~/store/messages/msg_inbox";
import { currentState, emit, onStoreReset, updateState } from "~/store/store";
import { pushEffectRun, pushReducerOf } from "./push_table";
import { recentMsgs } from "./recent_msgs";

/** These have been said just now or while the connection was away, so the member may want to be told. */
export class MsgPushedAction extends action<{ msgs: readonly dto.Msg[] }>() {}

type Push = dto.MsgPushByUserResp;

const { UserInboxTag, PullDirection } = dto;

const PAGE_SIZE = 300n;
const RECENT_CALL_MS = 300_000;
const RETRY_MS = 3000;
/** How late the connection may report, at most. */
const REPORT_DELAY_MS = 1000;

/** The pushes of this turn: together they make one new state. */
let arrived: Push[] = [];
/** While older messages are missing: the pushes that have come meanwhile. */
let early: Push[] | undefined;
/** What was pulled since then, and the member hasn't been told of yet. */
let missed: dto.Msg[] = [];
/** Ends with the connection. */
let pulling = new AbortController();
/** When this session first tried to connect, by this device's clock. */
let connectingSince: number | undefined;

/** What one member has missed is nothing to the next. */
export function inboxKeep(): void {
  onStoreReset(() => {
    pulling.abort();
    arrived = [];
    early = undefined;
    missed = [];
    connectingSince = undefined;
  });
}

export function pushTake({ response }: PushUpdate): void {
  const push = responseOf("msgPushByUser", response);
  if (!push || !dto.isSet(push.msg, "msgBase")) return;
  arrived.push(push);
  arrivedApply();
}

const arrivedApply = oncePerTurn(() => {
  const pushes = arrived;
  arrived = [];
  if (early) {
    early.push(...pushes);
    msgsTake(msgsOf(pushes), { isEarly: true });
  } else {
    pushesCount(pushes);
  }
  emit(new ChatListSnapshotSyncAction());
  emit(new MsgPushedAction({ msgs: msgsOf(pushes) }));
});

function pushesCount(pushes: readonly Push[]): void {
  const msgs = msgsOf(pushes);
  msgsTake(msgs, { userSeqId: pushes.findLast(({ userSeqId }) => userSeqId > 0n)?.userSeqId });
  for (const chatId of new Set(msgs.map(({ msgBase }) => msgBase.chatId))) {
    emit(new ChatReadToLatestAction({ chatId }));
  }
}

const msgsOf = (pushes: readonly Push[]) => pushes.map(({ msg }) => msg);

export async function connectionChange(update: ConnectionStateUpdate): Promise<void> {
  pulling.abort();
  connectingSince ??= Date.now() - REPORT_DELAY_MS;
  if (update.connectionState !== ConnectionState.Connected) return;

  pulling = new AbortController();
  const { signal } = pulling;
  early ??= [];
  const isFirst = currentState().msg.maxUserSeqId === undefined;
  if (isFirst) await sessionStartPull(connectingSince, signal);
  else await missedPull(signal);
  if (signal.aborted) return; // the next connection goes on from here

  updateState((state) => maxUserSeqIdRaise(state, update.establishResp?.latestUserSeqId));
  const toldIds = new Set(early?.map(({ msg }) => msg.msgId));
  earlyCount();
  emit(new MsgPushedAction({ msgs: missed.filter(({ msgId }) => !toldIds.has(msgId)) }));
  missed = [];
  emit(new CaughtUpAction());
  if (isFirst) {
    const since = serverNowMs() - RECENT_CALL_MS;
    const calls = await recentMsgs(UserInboxTag.RTC, since).catch(() => []);
    // Cards come with their chats. This inbox has also those that were deleted, and doesn't say so.
    const { RTC_ROOM_CARD } = dto.MsgType;
    msgsTake(calls.filter(({ msgBase }) => msgBase.msgType !== RTC_ROOM_CARD));
    return;
  }
  emit(new ChatListSnapshotSyncAction());
  emit(new UserProfileLoadAction());
  emit(new OnlineDeviceListRefreshAction());
}

/** Pulls what has come since the last connection, until the server has no more. */
async function missedPull(signal: AbortSignal): Promise<void> {
  for (let hasMore = true; hasMore; ) {
    const userSeqIdBegin = currentState().msg.maxUserSeqId ?? 0n;
    const page = await defaultApiClient.msgPullByUser({
      userSeqIdBegin,
      limit: PAGE_SIZE,
      direction: PullDirection.NEWER,
      inboxTag: UserInboxTag.ALL,
    });
    if (!page) await delayMs(RETRY_MS);
    if (signal.aborted) return;
    if (!page) continue;
    msgsTake(page.msgList, { userSeqId: page.userSeqIdNextBegin });
    missed.push(...page.msgList);
    hasMore = page.hasMore && page.userSeqIdNextBegin > userSeqIdBegin;
  }
}

/** The records that load while a session starts may be older than its first connection. */
async function sessionStartPull(connectingSince: number, signal: AbortSignal): Promise<void> {
  while (!signal.aborted) {
    const since = serverNowMs() - (Date.now() - connectingSince);
    const msgs = await recentMsgs(UserInboxTag.ALL, since).catch(() => undefined);
    if (!msgs) await delayMs(RETRY_MS);
    else if (!signal.aborted) return msgsTake(msgs);
  }
}

/** The pushes that no page has brought take their turn. */
function earlyCount(): void {
  const { maxUserSeqId = 0n } = currentState().msg;
  const left = early?.filter(({ userSeqId }) => userSeqId > maxUserSeqId) ?? [];
  early = undefined;
  if (left.length > 0) pushesCount(left);
}

interface TakeOptions {
  readonly isEarly?: boolean;
  /** How far the inbox has been received with them. */
  readonly userSeqId?: bigint;
}

function msgsTake(
  msgs: readonly dto.Msg[],
  { isEarly = false, userSeqId }: TakeOptions = {},
): void {
  const options = { isEarly, reducerOf: pushReducerOf };
  updateState((state) => maxUserSeqIdRaise(inboxApply(state, msgs, options), userSeqId));

  for (const msg of msgs) pushEffectRun(msg);
  emit(new MsgReceiveAction({ msgs }));
}
