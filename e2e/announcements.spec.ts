/*
 * Follows a group announcement from the first word typed to its place in the history. Ann writes
 * on her phone while Bob acts straight through the server, and what the server was asked to send
 * is compared with what she entered. The later steps need the earlier ones: Bob's message replaces
 * hers as the latest, and taking it back makes hers count again.
 */
import { msgWith } from "../server/testing/messages";
import { chooseFiles } from "./choose_files";
import { expect, test } from "./fixtures";
import { button, onPage } from "./on_screen";
import { openChat } from "./open_chat";
import { pictureFile } from "./picture_file";
import { reads } from "./toasts";

/**
 * 6 MB is more than the app takes. It is chosen between two good pictures, which must get through
 * all the same.
 */
const tooBig = { name: "big.gif", mimeType: "image/gif", buffer: Buffer.alloc(6 * 1024 * 1024) };

test("a group is told something with pictures, and the last that wasn't taken back counts", async ({
  server,
  ann,
  bob,
}) => {
  const owner = server.as(ann.phoneNumber);
  const { chatId } = await owner.groupCreate({ groupName: "午饭", userIdList: [bob.userId] });
  const { page } = ann;
  await openChat(ann, "午饭");
  await button(page, "聊天设置").tap();
  await button(page, "群公告 暂无群公告").tap();
  await button(page, "添加群公告").last().tap();

  const add = onPage(page, "/chat/groupSetting/groupAnnouncementAdd");
  await button(page, "添加").tap();
  await reads(page, "请输入群公告的内容");
  const text = add.getByRole("textbox");
  await text.tap();
  await page.keyboard.type("  明天 {{mention:all}} 八点");
  await chooseFiles(button(page, "图片"), [
    pictureFile("1.png", 120),
    tooBig,
    pictureFile("2.png", 120, "#2040c0"),
  ]);
  // The button still counts all three files; the big one is refused after this press.
  await button(page, "确定 (3)").tap();
  await reads(page, "文件体积过大");
  await expect(text.getByRole("img")).toHaveCount(2);
  await page.keyboard.type("不见不散");
  await button(page, "清空").tap();
  await expect(text.getByRole("img")).toHaveCount(0);
  await button(page, "撤销").tap();
  await expect(text.getByRole("img"), "nothing is lost").toHaveCount(2);
  await button(page, "表情").tap();
  await add.getByRole("button", { name: "微笑" }).first().tap();
  // Just the first attempt fails. The second one is made without typing anything again, so the
  // text has to survive the failure.
  server.interfere("msgSend", { fail: 500, times: 1 });
  await button(page, "添加").tap();
  await button(page, "确定").tap();
  await reads(page, "添加群公告失败");
  await button(page, "添加").tap();
  await button(page, "确定").tap();
  await reads(page, "添加群公告成功");
  const sent = server.asked("msgSend").at(-1)?.msgContent.body;
  if (sent?.case !== "groupAnnouncement") throw new Error("no announcement");
  const { content, attachmentList } = sent.value.msgText;
  // The two spaces in front are kept, one more character between the braces breaks up what would
  // be a mention, and each picture stands on a line of its own.
  expect(content, "what looks like a mention calls nobody").toMatch(
    /^ {2}明天 \{\S\{mention:all\}\} 八点\n\{\{attach:0\}\}\n\n\{\{attach:1\}\}\n不见不散\{\{emoji:\d+\}\}$/,
  );
  expect(attachmentList.map(({ attachmentId }) => attachmentId)).toEqual(["0", "1"]);

  const latest = onPage(page, "/chat/groupSetting/groupAnnouncementLatest/");
  await expect(latest.getByRole("button", { name: "[图片]" })).toHaveCount(2);
  const body = { case: "groupAnnouncement", value: { msgText: { content: "九点" } } } as const;
  const { msgId } = await server.as(bob.phoneNumber).msgSend({ chatId, ...msgWith(body) });
  await expect(latest).toContainText("九点");
  await button(page, "历史公告").tap();
  const list = onPage(page, "/chat/groupSetting/groupAnnouncementList").getByRole("listitem");
  // The newest comes first, so Bob's is above Ann's.
  await expect(list).toHaveText([new RegExp(`${bob.name}.*九点`), new RegExp(`${ann.name}.*明天`)]);
  await server.as(bob.phoneNumber).msgRecall({ msgIdList: [msgId] });
  await expect(list).toHaveCount(1);
  await page.goBack();
  await expect(latest).toContainText("明天");
});
