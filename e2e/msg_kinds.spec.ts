import { msgWith, textMsg } from "../server/testing/messages";
import { expect, test } from "./fixtures";
import { openChat } from "./open_chat";
import { numbers, talk } from "./talk";

test("seven messages forwarded as one show the first four, and all on their page", async ({
  server,
  ann,
  bob,
}) => {
  const me = server.as(bob.phoneNumber);
  const group = await me.groupCreate({ groupName: "Lunch", userIdList: [ann.userId] });
  const forwardMsgList: { msgId: string }[] = [];
  for (const text of numbers(1, 7)) {
    const { msgId } = await me.msgSend({ chatId: group.chatId, ...textMsg(text) });
    forwardMsgList.unshift({ msgId });
  }
  const { id: chatId } = await talk(server, bob, ann);
  await me.msgSend({ chatId, ...msgWith({ case: "mergeForward", value: { forwardMsgList } }) });

  await openChat(ann, bob.name);
  const record = ann.page.getByRole("button", { name: "群聊的聊天记录" }).last();
  await expect(record).toHaveAccessibleName(/李四: 1 李四: 2 李四: 3 李四: 4 聊天记录$/);
  await record.click();
  const page = ann.page.locator("[data-page='/chat/message/mergeForward']");
  await expect(page.getByRole("listitem")).toContainText(numbers(1, 7));
});

test("cards lead somewhere, and one that is new to us leaves the others alone", async ({
  server,
  ann,
  bob,
}) => {
  const me = server.as(bob.phoneNumber);
  const { id: chatId, say } = await talk(server, bob, ann);
  const send = (body: Parameters<typeof msgWith>[0]) => me.msgSend({ chatId, ...msgWith(body) });
  const link = { androidUrl: "intent:elsewhere", url: "http://docs.example.com/" };
  const v1 = { footer: { buttonList: [{ buttonText: "Read", link }] } };
  const stranger = [...server.world.members.values()].find(({ base }) => base.userName === "苏晴");
  await send({ case: "card", value: { schema: "2.0", v1 } });
  await send({ case: "card", value: { schema: "1.0", v1 } });
  await send({ case: "userCard", value: { userId: stranger?.id } });
  await say("That's all");

  await openChat(ann, bob.name);
  const { page, context } = ann;
  const chat = page.locator("[data-page='/chat']");
  await expect(chat.getByText("That's all")).toBeVisible();
  await expect(chat.getByText("[不支持的消息类型]")).toHaveCount(1);

  await context.route("http://docs.example.com/", (route) => route.fulfill({ body: "" }));
  const opened = context.waitForEvent("page");
  await page.getByRole("button", { name: "Read" }).click();
  await (await opened).waitForURL("http://docs.example.com/");

  await page.getByRole("button", { name: "个人名片" }).last().click();
  await expect(page.getByRole("heading", { name: "苏晴" })).toBeVisible();
});
