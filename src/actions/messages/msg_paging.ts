/** Which messages of a chat are shown: the newest, a page more, or those around one of them. */
import { defaultApiClient } from "~/api";
import { QuietRefusal } from "~/base/refusal";
import * as dto from "~/dto";
import { entityCache, MsgReceiveAction } from "~/store/entity_cache";
import { getChat, getCurrentChat, getMsg } from "~/store/entries/lookup";
import { messagePageChange } from "~/store/entries/message_page";
import { isMsgDeleted } from "~/store/entries/msg_predicates";
import { action } from "~/store/event_bus";
import { chatOpened } from "~/store/messages/chat_open";
import { type MsgPage, msgPageApply } from "~/store/messages/msg_arrival";
import { chatSetMsgListViewport, isMsgListed, msgPageSize } from "~/store/messages/msg_list";
import { msgJumpWindow, msgPagePlan } from "~/store/messages/msg_window";
import { UiJumpToMsg, UiMsg, type VamuxContext } from "~/store/records";
import { currentState, emit, perform, registerReducer, updateState } from "~/store/store";
import { GoToChatAction, openChatPage } from "./go_to_chat";

/** Shows the newest messages of a chat, or a page more of older or newer ones. */
export class MsgPullAction extends action<{ chatId: string; direction: dto.PullDirection }>() {}

/** Opens a chat at one of its messages, named by its id or its sequence id. */
export class MsgJumpAction extends action<{
  chatId: string;
  msgId?: string;
  chatSeqId?: bigint;
  /** At the one that follows it, such as the first unread one. */
  afterTarget?: boolean;
}>() {}

const { NEWER, OLDER, LATEST } = dto.PullDirection;

export function msgPagingReducersRegister() {
  registerReducer(MsgPullAction, async ({ chatId, direction }) => {
    const before = currentState();
    if (!getChat(before, chatId)) throw new QuietRefusal();
    if (direction === LATEST) updateState((state) => pageShow(state, chatId, LATEST));
    const start = pageStart(chatId);
    const { needFetch, chatSeqIdBegin } = msgPagePlan(before, chatId, direction);
    const pages = needFetch ? await pagesGet({ chatId, direction, chatSeqIdBegin }) : [];
    if (pages.length === 0 && needFetch) throw new QuietRefusal();

    // Who has scrolled back or jumped somewhere meanwhile stays there.
    const stays = direction === LATEST && start !== undefined && pageStart(chatId) !== start;
    updateState((state) => pagesApply(state, chatId, pages));
    if (!stays) updateState((state) => pageShow(state, chatId, direction));
    received(pages);
  });

  let lastJump = 0;
  registerReducer(MsgJumpAction, async ({ chatId, ...target }) => {
    const jump = ++lastJump;
    const wasOpen = getCurrentChat(currentState())?.chatId === chatId;
    if (!(await chatShow(chatId))) return;
    const aim = await msgJumpPrepare(chatId, target);
    // Meanwhile the member may have turned to something else.
    if (jump !== lastJump || getCurrentChat(currentState())?.chatId !== chatId) return;

    if (aim) updateState((state) => msgJump(state, chatId, aim));
    // It can't be shown, so the chat opens with its newest messages.
    else if (!wasOpen) await perform(new MsgPullAction({ chatId, direction: LATEST }));
    updateState((state) => chatOpened(state, chatId));
  });
}

interface PageRequest {
  readonly chatId: string;
  readonly direction: dto.PullDirection;
  readonly chatSeqIdBegin: bigint;
  readonly limit?: number;
}

/** A page, and more of them while there is nothing in them to show. None when the server can't be asked. */
async function pagesGet(request: PageRequest): Promise<readonly MsgPage[]> {
  const { chatId, direction, chatSeqIdBegin, limit = msgPageSize } = request;
  const answer = await defaultApiClient.msgPullByChat({
    chatId,
    direction,
    chatSeqIdBegin,
    limit: BigInt(limit),
    inboxTag: dto.ChatInboxTag.ALL,
  });
  if (!answer) return [];
  const { msgList, hasMore } = answer;
  const page = { direction, chatSeqIdBegin, msgList, hasMore };
  if (msgList.length === 0 || !hasMore || msgList.some(isShowing)) return [page];
  const further = await pagesGet({
    ...request,
    direction: direction === NEWER ? NEWER : OLDER,
    chatSeqIdBegin: answer.chatSeqIdNextBegin,
  });
  return [page, ...further];
}

function isShowing(msg: dto.Msg): boolean {
  return isMsgListed(currentState(), UiMsg.fromMsg(msg));
}

function pagesApply(state: VamuxContext, chatId: string, pages: readonly MsgPage[]): VamuxContext {
  return pages.reduce((next, page) => msgPageApply(next, chatId, page), state);
}

function received(pages: readonly MsgPage[]): void {
  emit(new MsgReceiveAction({ msgs: pages.flatMap(({ msgList }) => msgList) }));
}

/** The place of the first message that shows. */
function pageStart(chatId: string): bigint | undefined {
  return getChat(currentState(), chatId)?.msgListViewport?.first()?.chatSeqIdClient;
}

/** As far as the messages are there. */
function pageShow(state: VamuxContext, chatId: string, direction: dto.PullDirection): VamuxContext {
  const { window } = msgPagePlan(state, chatId, direction);
  return window ? chatSetMsgListViewport(state, chatId, window) : state;
}

/** False when it can't be opened. */
async function chatShow(chatId: string): Promise<boolean> {
  if (getCurrentChat(currentState())?.chatId !== chatId) {
    const open = new GoToChatAction({ chatId, skipLatestPull: true, moveToTop: true });
    return (await perform(open)).ok;
  }
  openChatPage();
  return true;
}

function msgJump(state: VamuxContext, chatId: string, msgId: string): VamuxContext {
  const aim = msgJumpWindow(state, chatId, msgId);
  if (!aim) return state;
  const next = chatSetMsgListViewport(state, chatId, aim.window);
  return messagePageChange(next, { jumpToMsg: new UiJumpToMsg({ msgId, animation: true }) });
}

/** Sees to it that the messages around the target are there. Gives its id, or nothing when it's gone. */
async function msgJumpPrepare(
  chatId: string,
  { msgId, chatSeqId, afterTarget }: Pick<MsgJumpAction, "msgId" | "chatSeqId" | "afterTarget">,
): Promise<string | undefined> {
  if (msgId && !getMsg(currentState(), msgId)?.msgBase) await entityCache.fetchMsgs([msgId]);
  const known = getMsg(currentState(), msgId);
  if (known && msgJumpWindow(currentState(), chatId, known.msgId)?.isWhole) return known.msgId;

  const seqId = known?.msgBase?.chatSeqId ?? chatSeqId;
  if (seqId === undefined || isMsgDeleted(known)) return undefined;
  const newer = Math.ceil(msgPageSize / 2);
  // The ends of a page don't belong to it, but the target does.
  const [olderPages, newerPages] = await Promise.all([
    pagesGet({ chatId, direction: OLDER, chatSeqIdBegin: seqId + 1n, limit: msgPageSize - newer }),
    pagesGet({ chatId, direction: NEWER, chatSeqIdBegin: seqId, limit: newer }),
  ]);
  if (olderPages.length === 0 || newerPages.length === 0) return undefined;

  const pages = [...olderPages, ...newerPages];
  updateState((state) => pagesApply(state, chatId, pages));
  received(pages);
  const msgs = pages.flatMap(({ msgList }) => msgList).filter(isShowing);
  const inOrder = msgs.sort((a, b) => (a.msgBase.chatSeqId < b.msgBase.chatSeqId ? -1 : 1));
  const isAim = ({ msgBase }: dto.Msg) =>
    afterTarget ? msgBase.chatSeqId > seqId : msgBase.chatSeqId >= seqId;
  return (inOrder.find(isAim) ?? inOrder.at(-1))?.msgId;
}
