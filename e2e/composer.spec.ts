import type { Page } from "@playwright/test";
import type { LocalServer } from "../server";
import type * as dto from "../src/dto";
import { expect, test } from "./fixtures";
import { openChat } from "./open_chat";

// The editor goes about the keyboards of Android in its own way.
test.use({
  userAgent:
    "Mozilla/5.0 (Linux; Android 14) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/140.0.0.0 Mobile Safari/537.36",
});

const team = "新版本小分队"; // 李四 owns it, 张三 and 王五 are its members

const box = (page: Page) => page.getByRole("textbox", { name: "输入消息" });
const back = (page: Page) => page.getByRole("button", { name: "返回" });
const send = (page: Page) => page.getByRole("button", { name: "发送" });

/** What reached the server. */
const sentMsgs = (server: LocalServer) =>
  server.requests
    .filter(({ method }) => method === "msgSend")
    .map(({ content }) => content as dto.MsgSendReq);
const sentTexts = (server: LocalServer) =>
  sentMsgs(server).map(({ msgContent: { body } }) =>
    body.case === "text" ? body.value.content : body.case,
  );

const chatIdIn = (server: LocalServer) => {
  const entered = server.requests.filter(({ method }) => method === "chatEnter").at(-1);
  return (entered?.content as dto.ChatEnterReq | undefined)?.chatId;
};

const picker = (page: Page) => page.getByRole("heading", { name: "选择成员" });

async function mention(page: Page, ...names: readonly string[]) {
  await page.keyboard.type("@");
  await picker(page).waitFor();
  await page.getByRole("button", { name: "多选" }).click();
  for (const name of names) await page.getByRole("checkbox", { name }).click();
  await page.getByRole("button", { name: "确定" }).click();
}

test("blanks alone aren't sent, and a double tap sends once", async ({ server, ann }) => {
  const { page } = ann;
  await openChat(ann, team);
  await box(page).click();
  await page.keyboard.type("  \n ");
  await send(page).click();
  await page.keyboard.type("好\n的 ");
  await send(page).dblclick({ force: true });
  await expect(box(page)).toHaveText("");
  await expect(box(page), "ready for the next one").toBeFocused();

  await page.keyboard.type("b");
  await send(page).click();
  await expect.poll(() => sentTexts(server)).toEqual(["好\n的", "b"]);
});

test("people are chosen after an @ and stand in its place", async ({ server, ann, bob, cat }) => {
  const { page } = ann;
  await openChat(ann, team);
  await box(page).click();
  await mention(page, cat.name, bob.name);
  await expect(box(page)).toHaveText("@王五@李四 ");
  await send(page).click();
  await expect.poll(() => sentMsgs(server).length).toBe(1);
  const text = sentMsgs(server)[0]?.msgContent.body.value as dto.MsgText;
  const ids = text.mentionUserList.map(({ userId }) => userId);
  expect(text.content).toBe(`{{mention:${ids[0]}}}{{mention:${ids[1]}}}`);
  expect(text.mentionUserList).toMatchObject([
    { userName: cat.name, isInChat: true },
    { userName: bob.name, isInChat: true },
  ]);

  await page.keyboard.type("a@");
  await picker(page).waitFor();
  await back(page).click();
  await page.keyboard.type("b.cn");
  await expect(box(page), "nobody was meant").toHaveText("a@b.cn");
});

test("a draft waits in its chat, also for the next start of the app", async ({ ann, bob }) => {
  const { page } = ann;
  await openChat(ann, team);
  await box(page).click();
  await mention(page, bob.name);
  await page.keyboard.type("明天 \n");
  const draft = "@李四 明天 \n";
  await back(page).click();
  await expect(page.getByRole("button", { name: team })).toHaveAccessibleDescription(
    /^\[草稿\] @李四 明天/,
  );

  await page.getByRole("button", { name: bob.name, exact: true }).click();
  await expect(box(page)).toHaveText("");
  await back(page).click();
  await page.getByRole("button", { name: team }).click();
  await expect(box(page)).toHaveText(draft, { useInnerText: true });

  await page.reload();
  await page.getByRole("button", { name: team }).click();
  await expect(box(page)).toHaveText(draft, { useInnerText: true });
});

test("what was written survives a ban", async ({ server, ann, bob }) => {
  const { page } = ann;
  await openChat(ann, team);
  await box(page).fill("等一下");
  const owner = server.as(bob.phoneNumber);
  const { userId } = (await server.as(ann.phoneNumber).userProfileGet({})).user;
  const ban = (isBan: boolean) =>
    owner.groupMemberBan({ chatId: chatIdIn(server), userIdList: [userId], banInfo: { isBan } });
  await ban(true);
  await expect(page.getByText("您已被永久禁言")).toBeVisible();
  await ban(false);
  await expect(box(page)).toHaveText("等一下");
});
