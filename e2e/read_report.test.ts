/*
 * Checks on phones without a screen how reports of reading survive a lost connection, a refusal
 * and a change of who is signed in. Reading is emitted as an action, and the outcome is seen in
 * three places: the phone's state, the requests that reached the server and the server's own
 * unread count.
 */
import type { LocalServer } from "../server";
import { begin } from "./member";
import { PrivateChat } from "./private_chat";
import { readReports, unreadAtServer } from "./read_reports";
import { expect, type Phone, test } from "./screenless";
import { numbers } from "./talk";

const read = (phone: Phone, chatId: string, ...msgIds: readonly string[]) =>
  phone.lab(({ actions, store }, seen) => store.emit(new actions.MsgReadAction(seen)), {
    chatId,
    msgIds,
  });

test("a report that got lost doesn't bring back what I have read elsewhere since", async ({
  server,
  ann,
  bob,
}) => {
  const chat = await PrivateChat.of(server, ann, bob);
  const [first = ""] = await chat.hear(...numbers(1, 5));
  await expect.poll(() => chat.shown()).toMatchObject({ unread: 5 });

  await server.suspend();
  // Reading the first of five leaves 4 on the phone, while the server still counts 5.
  await read(ann, chat.id, first);
  await expect.poll(() => ann.log).toContain("info: chatUnreadUpdate failed with 400");
  expect(await chat.shown()).toMatchObject({ unread: 4 });
  // Stands for Ann's other device: it marks the whole chat as read at the server, past the phone.
  await server.as(ann.phoneNumber).chatUnreadMark({ chatId: chat.id, markUnread: false });
  await server.resume();

  await expect.poll(() => readReports(server)).toContain(chat.id);
  // A late report that overwrote this mark would bring the 4 back.
  expect(await unreadAtServer(server, ann, chat.id)).toBe(0);
  expect(await chat.shown()).toMatchObject({ unread: 0 });
});

/** The connection breaks, and the phone gets all that it missed. Its owner's record comes last. */
async function reconnect(server: LocalServer) {
  const profiles = () => server.asked("userProfileGet").length;
  // Counted before the cut, so that only a request made after it ends the wait.
  const before = profiles();
  server.cutSockets();
  await expect.poll(profiles).toBeGreaterThan(before);
}

test("neither what was refused is told again, nor anything of who was signed in before", async ({
  server,
  ann,
  bob,
}) => {
  const chat = await PrivateChat.of(server, ann, bob);
  const [msgId = ""] = await chat.hear("1", "2", "3");
  await expect.poll(() => chat.shown()).toMatchObject({ unread: 3 });

  // No number of times is given, so the refusal is still in force after the reconnection.
  server.interfere("chatUnreadUpdate", { fail: 500 });
  server.interfere("msgRead", { lose: true });
  await read(ann, chat.id, msgId);
  await expect.poll(() => readReports(server)).toContain(chat.id);
  await reconnect(server);
  // The refused report is in the list once, from the first try; a second entry would mean that it
  // was repeated.
  expect(readReports(server).filter((id) => id === chat.id)).toHaveLength(1);

  await begin(ann, bob);
  await ann.lab(({ member }) => member.until(({ msg }) => msg.maxUserSeqId !== undefined));
  // Whatever was still untold about Ann's reading must not go out under the new sign-in, so
  // nothing may be added from here on.
  const before = readReports(server).length;
  await reconnect(server);
  expect(readReports(server).slice(before)).toEqual([]);
});
