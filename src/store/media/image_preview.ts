/** What the media gallery shows of messages: their pictures and videos, in order. */
import { optional, record } from "~/base/record";
import type * as dto from "~/dto";
import { getChat, getMsg } from "~/store/entries/lookup";
import { isMsgDeleted, isMsgLocalOnly, isMsgRecalled } from "~/store/entries/msg_predicates";
import { msgTraitsOf } from "~/store/messages/msg_kinds";
import { msgTurnedTo } from "~/store/messages/msg_pending";
import type { UiMsg, UiMsgUpload, VamuxContext } from "~/store/records";
import { UiMsgUploadType } from "~/store/records/enums";
import type { PreparedImage, PreparedVideo } from "~/transfer/prepared";

/** A picture or a video. One that is still being sent has only what was made ready on this device. */
export class ImagePreview extends record("ImagePreview", {
  image: optional<dto.FileImage>(),
  video: optional<dto.FileVideo>(),
  compressionImage: optional<PreparedImage>(),
  compressionVideo: optional<PreparedVideo>(),
  width: 0,
  height: 0,
  chatId: optional<string>(),
  msgId: optional<string>(),
  chatSeqId: optional<bigint>(),
}) {}

/** The gallery on all that the open part of a chat holds, beginning at one picture of a message. */
export function msgMediaGallery(state: VamuxContext, msgId: string, offset: number) {
  const chat = getChat(state, getMsg(state, msgId)?.msgBase?.chatId);
  const shown = chat?.msgListViewport?.toArray() ?? [];
  return galleryAt(msgId, offset, shown, (item) => msgGalleryPreviews(getMsg(state, item.msgId)));
}

/** The same for copies, which no recall reaches: messages that were forwarded as one, and favourites. */
export function copiedMediaGallery(
  msgs: readonly (dto.SomeMsg & { readonly msgId: string })[],
  msgId: string,
  offset: number,
) {
  return galleryAt(msgId, offset, msgs, contentPreviews);
}

function galleryAt<Item extends { readonly msgId: string }>(
  msgId: string,
  offset: number,
  items: readonly Item[],
  previewsOf: (item: Item) => readonly ImagePreview[],
) {
  const imagePreviewList: ImagePreview[] = [];
  let initialIndex = 0;
  for (const item of items) {
    const start = imagePreviewList.length;
    imagePreviewList.push(...previewsOf(item));
    if (item.msgId !== msgId) continue;
    initialIndex = Math.max(0, Math.min(start + offset, imagePreviewList.length - 1));
  }
  return { imagePreviewList, initialIndex };
}

export function msgGalleryPreviews(msg: UiMsg | undefined): ImagePreview[] {
  if (!msg || isMsgRecalled(msg) || isMsgDeleted(msg)) return [];
  const { chatId, chatSeqId } = msg.msgBase ?? {};
  // One that is forwarded has nothing to upload.
  const uploadList = isMsgLocalOnly(msg) ? msg.uploadList : undefined;
  const previews = uploadList?.flatMap(uploadPreview) ?? contentPreviews(msg);
  return previews.map((preview) => preview.with({ chatId, msgId: msg.msgId, chatSeqId }));
}

/** Its message was taken back after the gallery had opened. */
export function isPreviewRecalled(state: VamuxContext, { msgId }: ImagePreview): boolean {
  return msgId !== undefined && isMsgRecalled(msgTurnedTo(state, msgId));
}

export function imagePreviewOf(image: dto.FileImage): ImagePreview {
  const { imageWidth, imageHeight } = image;
  return new ImagePreview({ image, width: Number(imageWidth), height: Number(imageHeight) });
}

function videoPreviewOf(video: dto.FileVideo): ImagePreview {
  const { width, height } = imagePreviewOf(video.videoPreview);
  return new ImagePreview({ video, width, height });
}

function contentPreviews(msg: dto.SomeMsg): ImagePreview[] {
  const { traits, content } = msgTraitsOf(msg);
  const media = traits.media?.(content) ?? [];
  return media.map((file) =>
    file.$typeName === "dto.FileVideo" ? videoPreviewOf(file) : imagePreviewOf(file),
  );
}

function uploadPreview(upload: UiMsgUpload): ImagePreview | [] {
  const { uploadType, compressionImage, compressionVideo } = upload;
  if (uploadType === UiMsgUploadType.IMAGE && compressionImage) {
    const { uploaded: image, large } = compressionImage;
    const { width, height } = large;
    return new ImagePreview({ image, compressionImage, width, height });
  }
  if (uploadType === UiMsgUploadType.VIDEO && compressionVideo) {
    const { uploaded: video, width, height } = compressionVideo;
    return new ImagePreview({ video, compressionVideo, width, height });
  }
  return [];
}
