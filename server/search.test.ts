/*
 * Sends one text with a mention, an emoji and a picture, then searches for it. It shows that
 * search works on the text as people read it, not on the placeholders it is stored with.
 */
import { afterAll, beforeAll, expect, test } from "vitest";
import * as dto from "~/dto";
import type { ActingMember } from "./acting_member";
import { type LocalServer, startServer } from "./index";
import { msgWith } from "./testing/messages";

let server: LocalServer;
let ann: ActingMember;
beforeAll(async () => {
  server = await startServer({ log: () => {} });
  ann = server.as("13800138001");
});
afterAll(() => server.stop());

test("a text is found and marked by what people read, and by its pictures", async () => {
  const bob = server.as("13800138002");
  const [smile] = server.world.emojis.values();
  const { chatId } = await ann.groupCreate({ groupName: "午饭", userIdList: [bob.userId] });
  const image = { case: "image", value: { image: { uri: "noodles" } } } as const;
  const content = `{{mention:${bob.userId}}} 吃面{{emoji:${smile?.emojiId}}}{{attach:noodles}}`;
  const attachment = {
    attachmentId: "noodles",
    attachmentType: dto.MsgTextAttachmentType.IMAGE,
    attachmentContent: { attachment: image },
  };
  const value = { content, attachmentList: [attachment] };
  await ann.msgSend({ chatId, ...msgWith({ case: "text", value }) });

  // Turns each result into its text followed by the marked pieces. Positions come as bigint, hence
  // the conversion before slice.
  const found = async (request: Parameters<ActingMember["msgSearch"]>[0]) =>
    (await ann.msgSearch({ chatIdList: [chatId], ...request })).resultList.map(
      ({ highlightText: { text, positionList } }) => [
        text,
        ...positionList.map(({ begin, length }) =>
          text.slice(Number(begin), Number(begin + length)),
        ),
      ],
    );
  // The text as shown: the mention becomes a name, the emoji its name in brackets, and the picture
  // a word for its kind.
  const words = `@李四 吃面[${smile?.emojiName}][图片]`;
  expect(await found({ search: "李四 吃" })).toEqual([[words, "李四 吃"]]);
  // The match runs from plain text into the emoji's name.
  expect(await found({ search: `面[${smile?.emojiName}` })).toHaveLength(1);
  // The word stands in the stored placeholder, but nobody reads it there.
  expect(await found({ search: "mention" })).toEqual([]);
  // Without a search word nothing is marked, so the text stands alone.
  expect(await found({ onlyImageOrVideo: true })).toEqual([[words]]);
});
