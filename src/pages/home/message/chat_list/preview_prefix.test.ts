/*
 * Checks the words that come before a chat's preview, along the way they take in the app: a chat
 * as the server sends it is applied to the state, `chatListRowVm` makes the row from it, and
 * `previewPrefix` makes the markup. The markup is then turned into plain text, with stars round
 * what is red, so that each case can be compared with a short string.
 */
import type { MessageInitShape } from "@bufbuild/protobuf";
import { expect, test } from "vitest";
import { decodeTokenPayload, parseMarkup } from "~/base/token";
import * as dto from "~/dto";
import { chatUpsert } from "~/store/entries/chat_upsert";
import { UiMsg, UiProfile, VamuxContext } from "~/store/records";
import type { UiChatPatch } from "~/store/records/patch";
import { chatsApply } from "~/store/server_records";
import { chatListRowVm } from "./chat_list_row_vm";
import { previewPrefix } from "./preview_prefix";

type ChatInit = MessageInitShape<typeof dto.ChatSchema>;

/** A group in which Bob has just said something. */
const group: ChatInit = {
  chatId: "c",
  chatBase: { chatBaseVersion: 1n, chatType: dto.ChatType.GROUP },
  chatUserBase: { chatUserBaseVersion: 1n },
  chatUnread: { chatReadSeqId: 6n, chatUnreadCount: 120n },
  chatLatestMsg: latest("bob"),
};

/**
 * The message has number 7, one past the 6 that `group` has read. The sender comes along with it,
 * as the prefix needs a name to show.
 */
function latest(senderId: string, msgStatus = dto.MsgStatus.VISIBLE) {
  const msgBase = { msgBaseVersion: 1n, msgType: dto.MsgType.TEXT, chatId: "c", msgStatus };
  return {
    msg: { msgId: "m", msgBase: { ...msgBase, chatSeqId: 7n, senderId } },
    sender: { userId: senderId, userBase: { userBaseVersion: 1n, userName: senderId } },
  };
}

/**
 * Number 7 lies past the 6 that is read, which makes an announcement unread.
 */
const notice = (msgId: string) => ({ msgId, msgBase: { msgBaseVersion: 1n, chatSeqId: 7n } });
/**
 * Has a mention, an announcement and a request to join all at once, to show their order and what
 * can displace them.
 */
const news: ChatInit = {
  ...group,
  chatUnread: { chatReadSeqId: 6n, chatUnreadCount: 1n, chatUnreadMentionCount: 1n },
  group: { groupLatestAnnouncement: notice("a"), groupLatestJoinRequest: notice("j") },
};
const { RECALLED } = dto.MsgStatus;
/**
 * The type is what matters here: with TEXT the draft is kept, whereas an unknown type without a
 * reply would count as empty.
 */
const draft = new UiMsg({ msgBase: dto.make(dto.MsgBaseSchema, { msgType: dto.MsgType.TEXT }) });
/**
 * Each case gets this setting, yet it shows only in the muted one: there the badge is a dot, so
 * the number moves into the prefix, with 120 written as 99+. The first case has 120 unread too,
 * but is not muted and shows no number.
 */
const redDot = JSON.stringify({ mutedChatUnreadBadger: "red_dot" });
const muted = { chatUserInfo: { chatUserInfoVersion: 1n, isMuteNotification: true } };

// Each case has a name, the chat from the server, the text expected and, if needed, a patch for
// what is laid on top. A draft displaces the three marks and the sender's name, and so does the
// end of the group. Without a group as chat type, no name is put before the message.
test.each<[string, ChatInit, string, UiChatPatch?]>([
  ["someone speaks in a group", group, "bob: "],
  ["I do", { ...group, chatLatestMsg: latest("me") }, ""],
  ["someone takes it back", { ...group, chatLatestMsg: latest("bob", RECALLED) }, '"bob"'],
  ["I take it back", { ...group, chatLatestMsg: latest("me", RECALLED) }, "你"],
  ["in a private chat", { ...group, chatBase: { chatBaseVersion: 1n } }, ""],
  ["all there is to see", news, "*[群公告]* *[有人@我]* *[进群申请]* bob: "],
  ["a draft goes before it", news, "*[草稿]* ", { localDraft: draft }],
  ["muted, with a dot for a number", { ...group, ...muted }, "[99+条] bob: "],
  [
    "the group is no more",
    news,
    "群聊已解散",
    { group: { isRemoved: dto.GroupQuitSource.BY_DISBAND } as UiChatPatch["group"] },
  ],
])("%s", (_, chat, expected, patch = {}) => {
  const userSetting = dto.make(dto.UserSettingSchema, { clientSettings: redDot });
  const profile = new UiProfile({ userId: "me", userSetting });
  // The server's chat has to be applied first, so that the patch is laid over a chat that is
  // already there.
  const state = chatsApply(new VamuxContext({ profile }), [dto.make(dto.ChatSchema, chat)]);
  const row = chatListRowVm(chatUpsert(state, "c", patch), "c");
  expect(textOf(previewPrefix(row))).toBe(expected);
});

/** What is red stands between stars. */
function textOf(markup: string): string {
  // A piece is either plain text or a token whose payload holds text and colour. The token for a
  // mention is red and comes out as *[有人@我]*, while the count of a muted chat is not and stays
  // without stars.
  const texts = parseMarkup(markup).map((piece) => {
    if ("text" in piece) return piece.text;
    const { text, red } = decodeTokenPayload(piece.payload);
    return red ? `*${text}*` : text;
  });
  return texts.join("");
}
