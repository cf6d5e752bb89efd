/*
 * These tests drive the message list of one chat on a phone without a screen, sending store
 * actions through the lab and then reading which messages the chat holds. Messages carry their own
 * number as text, so a gap, a repeat or a wrong order shows up when the page is compared with a
 * run of numbers. The expected ranges rest on pages of 30 messages.
 */
import * as dto from "~/dto";
import { begin } from "./member";
import { PrivateChat } from "./private_chat";
import { expect, type Phone, test } from "./screenless";
import { numbers } from "./talk";

/**
 * The tests poll after a jump, which is only emitted. After `page`, which is performed and
 * awaited, they read the result at once.
 */
const jump = (phone: Phone, { id }: PrivateChat, msgId: string | undefined) =>
  phone.lab(({ actions, store }, target) => store.emit(new actions.MsgJumpAction(target)), {
    chatId: id,
    msgId,
  });

const page = (phone: Phone, { id }: PrivateChat, direction: dto.PullDirection) =>
  phone.lab(({ actions, store }, request) => store.perform(new actions.MsgPullAction(request)), {
    chatId: id,
    direction,
  });

test("a jump shows what lies around a message, and from there pages lead on without a gap", async ({
  server,
  ann,
  bob,
}) => {
  const chat = await PrivateChat.of(server, ann, bob);
  const { now } = server.world;
  // The old clock was taken out first, since the new one calls it and would otherwise call itself
  // without end.
  server.world.now = () => now() - 60_000;
  const msgIds = await chat.hear(...numbers(1, 150));
  server.world.now = now;
  await begin(ann); // anew, so that the phone knows only the newest one

  // Index 49 is message 50. The 30 around it are 14 older ones, itself and 15 newer ones: 36 to
  // 65.
  await jump(ann, chat, msgIds[49]);
  await expect.poll(async () => (await chat.shown()).page).toEqual(numbers(36, 65));
  await page(ann, chat, dto.PullDirection.OLDER);
  await page(ann, chat, dto.PullDirection.NEWER);
  // Each pull adds 30 at its end: 36 - 30 = 6 and 65 + 30 = 95.
  expect((await chat.shown()).page).toEqual(numbers(6, 95));
});

test("a jump to a message that is gone opens its chat with the newest ones", async ({
  server,
  ann,
  bob,
}) => {
  const chat = await PrivateChat.of(server, ann, bob);
  const [msgId = ""] = await chat.hear(...numbers(1, 40));
  await expect.poll(async () => (await chat.shown()).list.at(-1)).toBe("40");
  await server.as(ann.phoneNumber).msgDelete({ msgIdList: [msgId] });
  // The phone must have dropped the message before the jump, or it could still find it in its own
  // store.
  await expect.poll(async () => (await chat.shown()).list).not.toContain("1");
  await jump(ann, chat, msgId);
  await expect.poll(async () => (await chat.shown()).page).toEqual(numbers(11, 40));
});

test("who scrolls back before the newest messages have come stays there", async ({
  server,
  ann,
  bob,
}) => {
  const chat = await PrivateChat.of(server, ann, bob);
  await chat.hear(...numbers(1, 100));
  await expect.poll(async () => (await chat.shown()).list.at(-1)).toBe("100");
  // Only one pull is delayed, so the newest messages, asked for first, are answered after the
  // older ones.
  server.interfere("msgPullByChat", { answerDelayMs: 500, times: 1 });
  const latest = page(ann, chat, dto.PullDirection.LATEST);
  await page(ann, chat, dto.PullDirection.OLDER);
  await latest;
  // Both pages count, 2 × 30 = 60 messages. A late answer that replaced the list would leave only
  // 71 to 100.
  expect((await chat.shown()).page).toEqual(numbers(41, 100));
});
