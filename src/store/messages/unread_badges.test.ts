import { expect, test } from "vitest";
import * as dto from "~/dto";
import { chatUpsert } from "~/store/entries/chat_upsert";
import { getChat } from "~/store/entries/lookup";
import { messagePageChange } from "~/store/entries/message_page";
import { msgUpsertMany } from "~/store/entries/msg_upsert";
import {
  VamuxContext,
  VamuxContextUiMessagePageUnreadBadgeDown,
  VamuxContextUiMessagePageUnreadBadgeUp,
} from "~/store/records";
import { chatMsgListInsert, chatSetMsgListViewport } from "./msg_list";
import { msgsAboveViewport, msgsBelowViewport, unreadBadgesAfterOpenClear } from "./unread_badges";

const create = { createIfMissing: true };
const ids = (from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_, index) => `m${from + index}`);

/** A chat that was just opened: messages 1 to 20 are loaded, those after 12 unread. */
function opened() {
  const chatUnread = dto.make(dto.ChatUnreadSchema, { chatReadSeqId: 12n, chatUnreadCount: 8n });
  const msgs = ids(1, 20).map((msgId, index) => {
    const msgBase = dto.make(dto.MsgBaseSchema, { chatId: "c", chatSeqId: BigInt(index + 1) });
    return [msgId, { msgBase }] as const;
  });
  let state = chatUpsert(new VamuxContext(), "c", { chatUnread }, create);
  state = chatMsgListInsert(msgUpsertMany(state, msgs, create), "c", ids(1, 20));
  const msgList = getChat(state, "c")?.msgList;
  if (msgList) state = chatSetMsgListViewport(state, "c", msgList);
  const badge = { afterOpenChat: true, unreadCount: 8n, jumpToNextChatSeqId: 12n };
  return messagePageChange(state, {
    unreadBadgeUp: new VamuxContextUiMessagePageUnreadBadgeUp(badge),
    unreadBadgeDown: new VamuxContextUiMessagePageUnreadBadgeDown(badge),
  });
}

/** The page reports which messages lie above and below the screen, which shows `from` to `to`. */
function reported(state: VamuxContext, from: number, to: number, { isFirst = false } = {}) {
  let next = isFirst ? state : unreadBadgesAfterOpenClear(state);
  next = msgsAboveViewport(next, ids(1, from - 1));
  return msgsBelowViewport(next, ids(to + 1, 20));
}

const shown = ({ uiMessagePage: { unreadBadgeUp: up, unreadBadgeDown: down } }: VamuxContext) =>
  [up.visible && `up ${up.unreadCount}`, down.visible && `down ${down.unreadCount}`]
    .filter(Boolean)
    .join(" ");

test.each([
  ["at the end, with unread ones above", 17, 20, "up 8"],
  ["at the end of what I have read", 9, 12, "down 8"],
  ["where all unread ones fit on the screen", 13, 20, ""],
])("a chat opens %s", (_, from, to, badges) => {
  expect(shown(reported(opened(), from, to, { isFirst: true }))).toBe(badges);
});

test("scrolling up past unread messages turns the badge round, and it then stays", () => {
  let state = reported(opened(), 17, 20, { isFirst: true });
  state = reported(state, 14, 17);
  expect(shown(state)).toBe("down 8");
  expect(msgsBelowViewport(state, ids(19, 20))).toBe(state);
});
