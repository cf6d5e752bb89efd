/*
 * Lets Bob read a message while the server is suspended and another one arrive before it is back.
 * His chat list shows what the phone believes, the server's requests show what it was told, and
 * the two must agree in the end.
 */
import { expect, test } from "./fixtures";
import { openApp } from "./open_app";
import { readReports, unreadAtServer } from "./read_reports";
import { talk } from "./talk";

test("what I read without a connection is known once it is back, what came meanwhile is new", async ({
  server,
  ann,
  bob,
}) => {
  const chat = await talk(server, ann, bob);

  await openApp(bob);
  const row = bob.page.getByRole("listitem").filter({ hasText: ann.name }).first();
  const [msgId = ""] = await chat.say("吃饭吗");
  // The row's text starts with the unread count, if there is one, then the name, and ends with the
  // latest message.
  await expect(row).toHaveText(/^1张三.*吃饭吗$/);

  await server.suspend();
  const before = readReports(server).length;
  await row.click();
  // Leaves the chat only after the report has really been tried and has failed.
  await expect
    .poll(() => bob.log, "the message was on the screen")
    .toContain("info: msgRead failed with 400");
  await bob.page.goBack();
  await expect(row).toHaveText(/^张三/);
  await chat.say("人呢");
  await server.resume();

  await expect(row).toHaveText(/^1张三.*人呢$/);
  // The order of the two reports doesn't matter, so both sides are sorted.
  await expect
    .poll(() => readReports(server).slice(before).sort())
    .toEqual([chat.id, msgId].sort());
  expect(await unreadAtServer(server, bob, chat.id)).toBe(1);
  const { readUserIdList } = await server.as(ann.phoneNumber).msgReadUserGet({ msgId });
  expect(readUserIdList).toEqual([bob.userId]);
});
