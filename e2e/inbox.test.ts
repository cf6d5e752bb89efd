import { PrivateChat } from "./private_chat";
import { expect, test } from "./screenless";
import { numbers } from "./talk";

test("700 messages are missed, and another comes in while they are pulled", async ({
  server,
  ann,
  bob,
}) => {
  const chat = await PrivateChat.of(server, ann, bob);
  const { list } = await chat.shown();

  await server.suspend();
  await chat.hear(...numbers(1, 700));
  const before = server.asked("msgPullByUser").length;
  server.interfere("msgPullByUser", { answerDelayMs: 300, times: 1 });
  await server.resume();
  await expect.poll(() => server.asked("msgPullByUser").length).toBeGreaterThan(before);
  await chat.hear("701");

  const all = { list: [...list, ...numbers(1, 701)], unread: 701 };
  await expect.poll(() => chat.shown()).toMatchObject(all);
  const limits = Array.from(server.asked("msgPullByUser").slice(before), ({ limit }) => limit);
  const isPull = (limit: bigint) => limit > 1n; // one only asks whether the server still knows us
  expect(limits.filter(isPull)).toEqual([300n, 300n, 300n]);
});

test("what a failed pull leaves out comes with the next connection", async ({
  server,
  ann,
  bob,
}) => {
  const chat = await PrivateChat.of(server, ann, bob);
  const { list } = await chat.shown();

  await server.suspend();
  await chat.hear(...numbers(1, 700));
  const before = server.asked("msgPullByUser").length;
  server.interfere("msgPullByUser", { answerDelayMs: 1000, times: 1 });
  await server.resume();
  await expect.poll(() => server.asked("msgPullByUser").length, { interval: 50 }).toBe(before + 1);
  server.interfere("msgPullByUser", { fail: 500 });
  await chat.hear("701");
  await expect.poll(async () => (await chat.shown()).list.at(-1)).toBe("701");

  server.interfere("msgPullByUser", {});
  server.cutSockets();
  const all = { list: [...list, ...numbers(1, 701)], unread: 701 };
  await expect.poll(() => chat.shown()).toMatchObject(all);
});
