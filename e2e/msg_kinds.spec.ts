/*
 * Sends kinds of messages that are more than text, such as merged records, cards and files, and
 * checks how they appear and where they lead. Bob sends them directly through the server, with
 * `msgWith` building the body, and Ann's screen is then looked at. The last test gives everything
 * that bears a name a misleading one and looks for it wherever it is shown.
 */
import { changeGroup } from "../server/testing/change_group";
import { msgWith, textMsg } from "../server/testing/messages";
import { expect, test } from "./fixtures";
import { pageAtRest, tap } from "./on_screen";
import { openApp } from "./open_app";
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
    // The newest is put first, so the list runs from 7 to 1. The record is nevertheless expected
    // to read from 1 on, so its order can't simply be that of this list.
    forwardMsgList.unshift({ msgId });
  }
  const { id: chatId } = await talk(server, bob, ann);
  await me.msgSend({ chatId, ...msgWith({ case: "mergeForward", value: { forwardMsgList } }) });

  await openChat(ann, bob.name);
  const record = ann.page.getByRole("button", { name: "群聊的聊天记录" }).last();
  // The end is anchored, so "4" must be the last message before the closing words and a fifth
  // would fail.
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
  // Two cards alike but for their schema. One is to appear as unsupported, while the other still
  // shows its button "Read".
  await send({ case: "card", value: { schema: "2.0", v1 } });
  await send({ case: "card", value: { schema: "1.0", v1 } });
  await send({ case: "userCard", value: { userId: stranger?.id } });
  await say("That's all");

  await openChat(ann, bob.name);
  const { page, context } = ann;
  const chat = page.locator("[data-page='/chat']");
  // Sent last, so once it is visible the cards before it should be there too, and the count below
  // isn't taken too early.
  await expect(chat.getByText("That's all")).toBeVisible();
  await expect(chat.getByText("[不支持的消息类型]")).toHaveCount(1);

  await context.route("http://docs.example.com/", (route) => route.fulfill({ body: "" }));
  // Starts listening before the click, so that the page it opens isn't missed.
  const opened = context.waitForEvent("page");
  await page.getByRole("button", { name: "Read" }).click();
  await (await opened).waitForURL("http://docs.example.com/");

  await page.getByRole("button", { name: "个人名片" }).last().click();
  await expect(page.getByRole("heading", { name: "苏晴" })).toBeVisible();
});

test("a program can't pass for a document, whatever it and all else are called", async ({
  server,
  ann,
  bob,
}) => {
  /** Its end would read "exe.pdf". */
  const turned = (name: string) => `${name}\u202efdp.exe`;
  const me = server.as(bob.phoneNumber);
  const userIdList = [ann.userId];
  const { chatId } = await me.groupCreate({ groupName: turned("通讯"), userIdList });
  // The group is created under one name and renamed to another, so the new name also turns up in
  // the notice about the change.
  await changeGroup(me, chatId, { base: { groupName: turned("报销") } });
  const send = (body: Parameters<typeof msgWith>[0]) => me.msgSend({ chatId, ...msgWith(body) });
  const { rtcRoomId } = await me.rtcRoomCreate({ rtcRoomName: turned("周会") });
  await send({ case: "groupCard", value: { chatId } });
  await send({ case: "driveCard", value: { name: turned("合同") } });
  await send({ case: "rtcRoomCard", value: { rtcRoomId } });
  await send({ case: "file", value: { file: { filename: turned("发票"), uri: "none" } } });

  const { page } = ann;
  // Each name must appear with its true ending and without the character U+202E, which makes the
  // text after it run from right to left. The second check covers the whole page, also names not
  // listed.
  const expectShown = async (names: readonly string[]) => {
    for (const name of names) await expect(page.getByText(`${name}fdp.exe`).last()).toBeVisible();
    expect(await page.locator("body").textContent()).not.toContain("\u202e");
  };
  await openApp(ann);
  await expectShown(["报销", "[文件] 发票"]);
  await tap(page, "报销fdp.exe");
  await pageAtRest(page, "/chat").waitFor();
  await expectShown(['将群名称修改为 "报销', "合同", "周会", "发票"]);
  await tap(page, "聊天设置");
  await tap(page, "文件");
  await page.getByRole("searchbox").fill("发票");
  // The stem has an element to itself, since the span must read exactly "发票" although the file's
  // name goes on with "fdp.exe".
  await expect(page.getByRole("listitem").locator("span", { hasText: /^发票$/ })).toBeVisible();
  // With no names given, only the check for the turning character is left.
  await expectShown([]);
});
