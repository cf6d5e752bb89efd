/*
 * Checks that a phone catches up on messages sent while the server was suspended. Each test notes
 * what the chat shows, sends 700 messages during the outage, resumes the server and disturbs the
 * pulls that follow. The chat list in the phone's store is then compared with everything that was
 * said, and the pulls are counted from the number noted before the resume.
 */
import type { LocalServer } from "../server";
import { textMsg } from "../server/testing/messages";
import type * as dto from "../src/dto";
import { expect, test } from "./fixtures";
import { begin } from "./member";
import type { Phone } from "./phone";

/** The private chat with someone, on a phone that is connected and has received all there was. */
async function privateChat(server: LocalServer, phone: Phone, peer: Phone): Promise<string> {
  await begin(phone);
  const userId = await phone.lab(async ({ member, store }) => {
    // Without this wait, messages from before the test could still be arriving when a test notes
    // the texts it starts from.
    await member.until(({ msg }) => msg.maxUserSeqId !== undefined);
    return store.currentState().profile.userId;
  });
  const { chat } = await server.as(peer.phoneNumber).privateCreateOrGet({ userId });
  await phone.lab(({ store }, chatId) => store.entityCache.fetchChats([chatId]), chat.chatId);
  return chat.chatId;
}

/** What a phone shows of a chat in its list, and how much of it is unread. */
const shown = (phone: Phone, chatId: string) =>
  phone.lab(({ store }, chatId) => {
    // Chat and messages are read from one state, so the list and the unread count belong together.
    const state = store.currentState();
    const chat = store.getChat(state, chatId);
    const texts = Array.from(chat?.msgList ?? [], ({ msgId }) => {
      const { body } = store.getMsg(state, msgId)?.msgContent ?? {};
      return body?.case === "text" ? body.value.content : body?.case;
    });
    // A chat without a count gives NaN, which equals no expected number, so polling goes on.
    return { texts, unread: Number(chat?.chatUnread?.chatUnreadCount) };
  }, chatId);

const pulls = (server: LocalServer) =>
  server.requests
    .filter(({ method }) => method === "msgPullByUser")
    .map(({ content }) => content as dto.MsgPullByUserReq);

const missed = Array.from({ length: 700 }, (_, index) => `${index + 1}`);

test("700 messages are missed, and another comes in while they are pulled", async ({
  server,
  ann,
  bob,
}) => {
  const chatId = await privateChat(server, ann, bob);
  const { texts } = await shown(ann, chatId);
  const say = (content: string) =>
    server.as(bob.phoneNumber).msgSend({ chatId, ...textMsg(content) });

  await server.suspend();
  for (const content of missed) await say(content);
  // Counted before the server resumes, so that the first pull of the new connection is already one
  // more.
  const before = pulls(server).length;
  // Keeps the first pull under way long enough for "701" to be sent during it.
  server.interfere("msgPullByUser", { delayMs: 300, times: 1 });
  await server.resume();
  await expect.poll(() => pulls(server).length).toBeGreaterThan(before);
  await say("701");

  const all = { texts: [...texts, ...missed, "701"], unread: 701 };
  await expect.poll(() => shown(ann, chatId)).toEqual(all);
  const limits = pulls(server)
    .slice(before)
    .map(({ limit }) => limit);
  // Three pulls have room for 900, enough for all 701; two would stop at 600.
  expect(limits).toEqual([300n, 300n, 300n]);
});

test("what a failed pull leaves out comes with the next connection", async ({
  server,
  ann,
  bob,
}) => {
  const chatId = await privateChat(server, ann, bob);
  const { texts } = await shown(ann, chatId);
  const say = (content: string) =>
    server.as(bob.phoneNumber).msgSend({ chatId, ...textMsg(content) });

  await server.suspend();
  for (const content of missed) await say(content);
  const before = pulls(server).length;
  server.interfere("msgPullByUser", { delayMs: 300, times: 1 });
  await server.resume();
  // Failure is switched on only once the first pull has reached the server, so it is the later
  // ones that are hit.
  await expect.poll(() => pulls(server).length).toBe(before + 1);
  server.interfere("msgPullByUser", { fail: 500 });
  await say("701");
  await expect.poll(async () => (await shown(ann, chatId)).texts?.at(-1)).toBe("701");

  // Failing is lifted before the sockets are cut; otherwise the pulls of the new connection would
  // fail as well.
  server.interfere("msgPullByUser", {});
  server.cutSockets();
  const all = { texts: [...texts, ...missed, "701"], unread: 701 };
  await expect.poll(() => shown(ann, chatId)).toEqual(all);
});
