/*
 * Checks which pictures and videos the gallery collects from a chat, and at which one it opens.
 * Four messages are put into a chat's viewport, and each case opens the gallery at one message and
 * an offset within it.
 */
import type { MessageInitShape } from "@bufbuild/protobuf";
import { List } from "immutable";
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { chatUpsert } from "~/store/entries/chat_upsert";
import { msgUpsert } from "~/store/entries/msg_upsert";
import { UiMsgListItem, VamuxContext } from "~/store/records";
import { msgMediaGallery } from "./image_preview";

type Content = MessageInitShape<typeof dto.MsgContentSchema>["body"];
/**
 * Sizes are bigint here, while the gallery gives plain numbers, hence 4 and 3 in the last check.
 */
const picture = (uri: string) => ({ image: { uri }, imageWidth: 4n, imageHeight: 3n });
const attached = (id: string, uri: string) => ({
  attachmentId: id,
  attachmentType: dto.MsgTextAttachmentType.IMAGE,
  attachmentContent: { attachment: { case: "image" as const, value: picture(uri) } },
});

/** Text with two pictures and a missing one, a video, a recalled picture, a picture. */
const contents: Content[] = [
  {
    case: "text",
    value: {
      content: "{{attach:1}} and {{attach:2}}, not {{attach:3}}",
      attachmentList: [attached("2", "b"), attached("1", "a")],
    },
  },
  { case: "video", value: { video: { video: { uri: "film" }, videoPreview: picture("cover") } } },
  { case: "image", value: { image: picture("recalled") } },
  { case: "image", value: { image: picture("c") } },
];

const state = contents.reduce(
  (state, body, index) =>
    msgUpsert(
      state,
      `m${index}`,
      {
        msgBase: dto.make(dto.MsgBaseSchema, {
          chatId: "c1",
          msgType: dto.msgTypeOf(body?.case),
          msgStatus: index === 2 ? dto.MsgStatus.RECALLED : dto.MsgStatus.VISIBLE,
        }),
        msgContent: dto.make(dto.MsgContentSchema, { body }),
      },
      { createIfMissing: true },
    ),
  chatUpsert(
    new VamuxContext(),
    "c1",
    { msgListViewport: List(contents.map((_, i) => new UiMsgListItem({ msgId: `m${i}` }))) },
    { createIfMissing: true },
  ),
);

// The index is the message's start plus the offset, held within the list as filled so far. For m0
// with offset 9 that is min(0 + 9, 2 - 1) = 1, so "b". For m3 it is 3, as the recalled m2 adds
// nothing.
test.each([
  ["m0", 1, "b"],
  ["m1", 0, "film"],
  ["m3", 0, "c"],
  ["m0", 9, "b"],
  ["unknown", 0, undefined],
])("the gallery opened at picture %s/%i begins with %s", (msgId, offset, uri) => {
  const { imagePreviewList, initialIndex } = msgMediaGallery(state, msgId, offset);
  const uris = imagePreviewList.map(({ image, video }) => (image?.image ?? video?.video)?.uri);
  // "a" comes before "b" although the attachments are listed the other way round: the order is
  // that of the places in the text, and {{attach:3}} yields nothing.
  expect(uris).toEqual(uri ? ["a", "b", "film", "c"] : []);
  // For the unknown message the list is empty and the index stays 0, so this reads undefined, as
  // the case expects.
  expect(uris[initialIndex]).toBe(uri);
  if (uri) expect(imagePreviewList[initialIndex]).toMatchObject({ width: 4, height: 3, msgId });
});
