import type * as dto from "~/dto";
import type { LocalServer } from "../server";
import { expect, test } from "./fixtures";
import type { Phone } from "./phone";
import { signedInBefore } from "./signed_in_before";
import { talk } from "./talk";

/** What the server was told about reading, by chat or by message. */
const told = (server: LocalServer) =>
  server.requests.flatMap(({ method, content }) => {
    if (method === "msgRead") return (content as dto.MsgReadReq).msgIdList;
    const isAboutChat = method === "chatUnreadMark" || method === "chatUnreadUpdate";
    return isAboutChat ? [(content as dto.ChatUnreadUpdateReq).chatId] : [];
  });

async function unreadAtServer(server: LocalServer, { phoneNumber }: Phone, chatId: string) {
  const { chatList } = await server.as(phoneNumber).chatGet({ itemList: [{ chatId }] });
  return Number(chatList[0]?.chatUnread.chatUnreadCount);
}

test("what I read without a connection is known once it is back, what came meanwhile is new", async ({
  server,
  ann,
  bob,
}) => {
  const chat = await talk(server, ann, bob);

  await signedInBefore(bob);
  await bob.page.goto("/");
  const row = bob.page.getByRole("listitem").filter({ hasText: ann.name }).first();
  const [msgId = ""] = await chat.say("吃饭吗");
  await expect(row).toHaveText(/^1张三.*吃饭吗$/);

  await server.suspend();
  const before = told(server).length;
  await row.click();
  await expect
    .poll(() => bob.log, "the message was on the screen")
    .toContain("info: msgRead failed with 400");
  await bob.page.goBack();
  await expect(row).toHaveText(/^张三/);
  await chat.say("人呢");
  await server.resume();

  await expect(row).toHaveText(/^1张三.*人呢$/);
  await expect.poll(() => told(server).slice(before).sort()).toEqual([chat.id, msgId].sort());
  expect(await unreadAtServer(server, bob, chat.id)).toBe(1);
  const { readUserIdList } = await server.as(ann.phoneNumber).msgReadUserGet({ msgId });
  expect(readUserIdList).toEqual([bob.userId]);
});
