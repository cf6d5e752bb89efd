/*
 * Checks what uploading does to a message: to its list of uploads while files are on their way,
 * and to its content once they are on the server. Each test stores a message as "m1" in a new
 * VamuxContext, passes the state through the upload functions and reads the message back. A call
 * returns the next state, so each step has to go on from what the one before returned.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { getMsg } from "~/store/entries/lookup";
import { msgUpsert } from "~/store/entries/msg_upsert";
import { UiMsgUpload, VamuxContext } from "~/store/records";
import { ProgressData } from "~/transfer/progress";
import { msgContentAfterUploads, msgUploadProgressSet, msgUploadStarted } from "./msg_upload";

const create = { createIfMissing: true };

test("reports of different uploads of one message don't disturb each other", () => {
  const upload = (uploadId: string) =>
    new UiMsgUpload({ uploadId, progress: new ProgressData({ total: 100 }) });
  const task = { pause() {}, resume() {}, cancel() {} };
  let state = msgUpsert(
    new VamuxContext(),
    "m1",
    { uploadList: [upload("0"), upload("1")] },
    create,
  );
  // Starting makes a new progress that keeps only the total, so upload "0" stands at 0 of 100 and
  // is working. Upload "1" gets progress without a start, so it has no controller and isn't
  // working.
  state = msgUploadStarted(state, "m1", "0", task);
  state = msgUploadProgressSet(state, "m1", "1", new ProgressData({ loaded: 50, total: 100 }));
  expect(getMsg(state, "m1")?.uploadList).toMatchObject([
    { uploadController: task, progress: { loaded: 0, total: 100, isWorking: true } },
    { uploadController: undefined, progress: { loaded: 50, isWorking: false } },
  ]);
  // The message was confirmed meanwhile, and stands under another id.
  expect(msgUploadStarted(state, "m2", "0", task)).toBe(state);
});

const { MsgType } = dto;
const picture = (imageWidth: bigint) => dto.make(dto.FileImageSchema, { imageWidth });
const oneImage = { images: new Map([["0", picture(1n)]]) };
const twoImages = { images: new Map([...oneImage.images, ["1", picture(2n)]]) };
const attachment = (attachmentId: string, image: dto.FileImage) => ({
  attachmentId,
  attachmentType: dto.MsgTextAttachmentType.IMAGE,
  attachmentContent: { attachment: { case: "image", value: image } },
});

// The stored body is the text "hi" in each row, so the message type decides what is built. The
// first and last rows upload the same image, but without a type the old text stays.
test.each([
  ["an image", MsgType.IMAGE, oneImage, { image: picture(1n) }],
  [
    "a text with two",
    MsgType.TEXT,
    twoImages,
    { content: "hi", attachmentList: [attachment("0", picture(1n)), attachment("1", picture(2n))] },
  ],
  ["a text without any", MsgType.TEXT, { images: new Map() }, { attachmentList: [] }],
  ["a file", MsgType.FILE, { images: new Map(), file: dto.make(dto.FileSchema) }, { file: {} }],
  ["a message deleted meanwhile", MsgType.UNKNOWN_MSG, oneImage, { content: "hi" }],
])("what was uploaded goes into the content: %s", (_, msgType, uploaded, value) => {
  // The version has to outlive the exchange of the body.
  const msgContent = dto.make(dto.MsgContentSchema, {
    msgContentVersion: 3n,
    body: { case: "text", value: { content: "hi" } },
  });
  const msgBase = dto.make(dto.MsgBaseSchema, { msgType });
  const state = msgUpsert(new VamuxContext(), "m1", { msgBase, msgContent }, create);
  const next = msgContentAfterUploads(state, "m1", uploaded);
  expect(getMsg(next, "m1")?.msgContent).toMatchObject({ msgContentVersion: 3n, body: { value } });
});
