/*
 * Checks how the chat of a room merges what the server sends with messages of mine that it doesn't
 * have yet. The functions under test take a page and return one, so the cases chain them without a
 * store. Chats are written as short texts: `msgsOf` makes messages of them, and `textOf` turns the
 * list of a page back into such a text, in the order of its rows. `say` stands for writing a
 * message that waits to be sent.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { VamuxContextUiMeetingPage, VamuxContextUiMeetingPageMeeting } from "~/store/records";
import {
  ownMsgBuild,
  ownMsgChange,
  ownMsgQueue,
  roomMsgArrive,
  roomMsgsNewestTake,
  roomMsgsOlderTake,
} from "./room_chat";

type Page = VamuxContextUiMeetingPage;

const contentOf = (content: string) =>
  dto.make(dto.MsgContentSchema, { body: { case: "text", value: { content } } });

/** "3bob" is what Bob has said as the third. `numbers` are those that senders gave their messages. */
function msgsOf(text: string, numbers: Readonly<Record<string, bigint>> = {}): dto.RtcRoomMsg[] {
  return text.split(" ").flatMap((each) => {
    // What doesn't match is dropped, so "" and " " both give an empty list.
    const [, seqId = "", rtcRoomSenderId = ""] = /^(\d+)(\w+)$/.exec(each) ?? [];
    if (!seqId) return [];
    return dto.make(dto.RtcRoomMsgSchema, {
      rtcRoomSeqId: BigInt(seqId),
      rtcRoomSeqIdClient: numbers[each] ?? 1n,
      rtcRoomSenderId,
      rtcRoomMsgType: dto.MsgType.TEXT,
      rtcRoomMsgContent: contentOf(each),
    });
  });
}

/** Messages that the server has by their numbers, others by what became of them. */
const textOf = ({ meeting }: Page) =>
  meeting?.msgList
    .map(({ key }) => {
      const msg = meeting.msgById.get(key);
      const state = dto.MsgStatus[msg?.rtcRoomMsgStatus ?? 0];
      // A message that the server doesn't have has the number 0n, which is falsy, so its status is
      // shown instead, as in "VISIBLEann".
      return `${msg?.rtcRoomSeqId || state}${msg?.rtcRoomSenderId}`;
    })
    .join(" ");

const arrive = (page: Page, text: string, numbers = {}) =>
  msgsOf(text, numbers).reduce(roomMsgArrive, page);

/** I am Ann, and have just come in. */
const room = () =>
  new VamuxContextUiMeetingPage({
    meeting: new VamuxContextUiMeetingPageMeeting({
      rtcRoomMember: dto.make(dto.RtcRoomMemberSchema, { rtcRoomMemberBase: { userId: "ann" } }),
    }),
  });

function say(page: Page): { page: Page; key: string; number: bigint } {
  // The number is taken before queueing, because the server's copy has to bring the same one to be
  // recognised as this message.
  const msg = ownMsgBuild(page, contentOf("早"));
  const number = msg.rtcRoomSeqIdClient;
  return { page: ownMsgQueue(page, msg), key: String(number), number };
}

const { SENDING, SENT_FAILED } = dto.MsgStatus;

// The second "2bob" is already known by its place and adds neither a row nor to the unread count.
// My own message gets a row but never counts as unread.
test.each([
  ["in any order, and twice", "2bob 1cat 2bob", "1cat 2bob", 2n],
  ["mine from another phone", "1ann 2bob", "1ann 2bob", 1n],
])("what comes %s", (_, news, chat, unread) => {
  const page = arrive(room(), news);
  expect(textOf(page)).toBe(chat);
  expect(page.meeting?.unreadCount).toBe(unread);
});

test("of two who write at once, both are read in the server's order", () => {
  const { page, key, number } = say(arrive(room(), "1bob"));
  // Bob has given his message the same number.
  const withBobs = arrive(page, "2bob", { "2bob": number });
  // Had the number alone decided, Bob's message would have replaced mine. The sender differs, so
  // his gets its own key, "2000". Mine stays last, as its place comes from the clock.
  expect(textOf(withBobs)).toBe("1bob 2bob VISIBLEann");
  const withBoth = arrive(withBobs, "3ann", { "3ann": number });
  expect(textOf(withBoth)).toBe("1bob 2bob 3ann");
  expect(withBoth.meeting?.msgList.last()?.key, "it keeps its row").toBe(key);
});

test("whether a message is sent is said only as long as the server doesn't have it", () => {
  const { page, key, number } = say(room());
  const failed = ownMsgChange(page, key, { rtcRoomMsgStatus: SENT_FAILED });
  expect(textOf(failed)).toBe("SENT_FAILEDann");
  const arrived = arrive(page, "1ann", { "1ann": number });
  // `toBe` asks for the very same page: once the server's number is there, a late status changes
  // nothing.
  expect(ownMsgChange(arrived, key, { rtcRoomMsgStatus: SENDING })).toBe(arrived);

  // The answer may come before the message does, or in its place.
  const answered = ownMsgChange(failed, key, { rtcRoomSeqId: 1n });
  // The answer alone already moves the message to the server's place 1. When "1ann" comes after
  // it, only the content under the same key is replaced, and no second row appears.
  expect(textOf(arrive(answered, "2bob 1ann", { "1ann": number }))).toBe("1ann 2bob");
});

test("a failed message goes to the end of the chat when it is sent again", () => {
  const first = say(room());
  // Also within the same millisecond this gets another key, since its number is then one above the
  // last place in the list.
  const second = say(first.page);
  const msg = second.page.meeting?.msgById.get(first.key);
  const again = msg && ownMsgQueue(second.page, msg);
  expect(again?.meeting?.msgList.map(({ key }) => key).toArray()).toEqual([second.key, first.key]);
});

// The last two columns are where older pages end and how many are unread. With "1bob 2cat" here,
// "2cat 3bob" joins at 2, so the start stays 1 and one is new. "5bob 6cat" doesn't join: 1 and 2
// are dropped, the start becomes 5 and two are new.
test.each([
  ["nothing", "", "", "", 0n, 0n],
  ["the first page", "", "3bob 4cat", "3bob 4cat", 3n, 0n],
  ["the first words of all", " ", "1bob", "1bob", 1n, 1n],
  ["what was missed for a moment", "1bob 2cat", "2cat 3bob", "1bob 2cat 3bob", 1n, 1n],
  ["only the end of what was missed", "1bob 2cat", "5bob 6cat", "5bob 6cat", 5n, 2n],
])("with the newest page comes %s, and what isn't sent stays", (...row) => {
  const [, before, pulled, after, olderMsgsBefore, unreadCount] = row;
  // A space is truthy, so it takes an empty page first. The chat has then begun, and "1bob" counts
  // as unread; without that step, the first page counts nothing.
  const begun = before ? roomMsgsNewestTake(room(), msgsOf(before)) : room();
  const page = roomMsgsNewestTake(say(begun).page, msgsOf(pulled));
  expect(textOf(page)).toBe(`${after} VISIBLEann`.trim());
  expect(page.meeting).toMatchObject({ olderMsgsBefore, unreadCount });
});

test("older pages come in above, until one is empty", () => {
  const begun = roomMsgsNewestTake(room(), msgsOf("5bob 6cat"));
  // The page comes newest first, and yet 3 is found as the oldest and the rows are sorted.
  const more = roomMsgsOlderTake(begun, msgsOf("4ann 3bob"));
  expect(textOf(more)).toBe("3bob 4ann 5bob 6cat");
  expect(more.meeting?.olderMsgsBefore).toBe(3n);
  // 0n says that nothing older is left to ask for.
  expect(roomMsgsOlderTake(more, []).meeting?.olderMsgsBefore).toBe(0n);
});
