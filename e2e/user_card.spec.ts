import * as dto from "~/dto";
import { textMsg } from "../server/testing/messages";
import { expect, test } from "./fixtures";
import { openChat } from "./open_chat";

const { GROUP_ALLOW_ADMIN } = dto.GroupAllowType;

test("a card opens wherever someone shows, and leads to their chat unless the group forbids it", async ({
  server,
  ann,
  bob,
}) => {
  const owner = server.as(bob.phoneNumber);
  const userIdList = [ann.userId];
  const { chatId } = await owner.groupCreate({ groupName: "Lunch", userIdList });
  await owner.msgSend({ chatId, ...textMsg("Noodles?") });
  const { chatList } = await owner.chatGet({ itemList: [{ chatId }] });
  const { chatInfoVersion } = chatList[0]?.chatInfo ?? {};
  const groupInfo = { groupAllowPrivateChat: GROUP_ALLOW_ADMIN };
  await owner.chatUpdate({ chatId, chatInfo: { chatInfoVersion, groupInfo } });

  await openChat(ann, "Lunch");
  const { page } = ann;
  const card = page.locator("[data-page='/userCard/info']:not([data-moving])");
  const chat = page.locator("[data-page='/chat']:not([data-moving])");
  await chat.getByRole("button", { name: bob.name, exact: true }).first().click();
  await expect(card).toContainText("lisi@xinghe.example");
  await card.getByRole("button", { name: "发消息" }).click();
  await expect(page.getByText("无权限")).toBeVisible();

  await owner.groupManagerUpdate({ chatId, userIdList, isRemove: false });
  await expect(async () => {
    await card.getByRole("button", { name: "发消息" }).click();
    await expect(chat.getByRole("heading", { name: bob.name })).toBeVisible({ timeout: 1000 });
  }).toPass();
  await chat.getByRole("button", { name: "个人名片", exact: true }).click();
  await expect(card.getByRole("heading", { name: bob.name })).toBeVisible();
});
