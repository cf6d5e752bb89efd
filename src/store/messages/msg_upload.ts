/** Attachments of a message while they are uploaded, and its content once they are on the server. */
import * as dto from "~/dto";
import { getMsg } from "~/store/entries/lookup";
import { msgUpsert } from "~/store/entries/msg_upsert";
import type { UiMsg, UiMsgUpload, VamuxContext } from "~/store/records";
import { ProgressData } from "~/transfer/progress";
import type { TransferTask } from "~/transfer/task";
import { msgTextOf } from "./mention";

export function msgUploadReplace(
  state: VamuxContext,
  msgId: string,
  uploadId: string,
  change: (upload: UiMsgUpload) => UiMsgUpload,
): VamuxContext {
  const uploadList = getMsg(state, msgId)?.uploadList?.map((upload) =>
    upload.uploadId === uploadId ? change(upload) : upload,
  );
  return uploadList ? msgUpsert(state, msgId, { uploadList }) : state;
}

export function msgUploadProgressSet(
  state: VamuxContext,
  msgId: string,
  uploadId: string,
  progress: ProgressData,
): VamuxContext {
  return msgUploadReplace(state, msgId, uploadId, (upload) => upload.with({ progress }));
}

export function msgUploadStarted(
  state: VamuxContext,
  msgId: string,
  uploadId: string,
  uploadController: TransferTask,
): VamuxContext {
  return msgUploadReplace(state, msgId, uploadId, (upload) =>
    upload.with({
      uploadController,
      progress: new ProgressData({ total: upload.progress?.total, isWorking: true }),
    }),
  );
}

/** What the uploads of one message gave. */
export interface UploadedFiles {
  /** By upload id. */
  readonly images: ReadonlyMap<string, dto.FileImage>;
  readonly file?: dto.File;
  readonly video?: dto.FileVideo;
  readonly audio?: dto.FileAudio;
}

/** Puts the uploaded files into the content, which is ready to be sent then. */
export function msgContentAfterUploads(
  state: VamuxContext,
  msgId: string,
  uploaded: UploadedFiles,
): VamuxContext {
  const msg = getMsg(state, msgId);
  const body = uploadedBody(msg, uploaded);
  if (!body) return state;
  const msgContent = dto.change(msg?.msgContent ?? dto.emptyOf(dto.MsgContentSchema), { body });
  return msgUpsert(state, msgId, { msgContent }, { overwrite: true });
}

/** Nothing for a message that was deleted meanwhile: it has lost its type. */
function uploadedBody(
  msg: UiMsg | undefined,
  { images, file, video, audio }: UploadedFiles,
): dto.MsgContent["body"] | undefined {
  const { MsgType } = dto;
  switch (msg?.msgBase?.msgType) {
    case MsgType.TEXT:
      return images.size > 0 ? { case: "text", value: textWithImages(msg, images) } : undefined;
    case MsgType.GROUP_ANNOUNCEMENT: {
      if (images.size === 0) return undefined;
      const msgText = textWithImages(msg, images);
      const value = dto.make(dto.MsgGroupAnnouncementSchema, { msgText });
      return { case: "groupAnnouncement", value };
    }
    case MsgType.IMAGE: {
      const [image] = images.values();
      return image && { case: "image", value: dto.make(dto.MsgImageSchema, { image }) };
    }
    case MsgType.FILE:
      return file && { case: "file", value: dto.make(dto.MsgFileSchema, { file }) };
    case MsgType.VIDEO:
      return video && { case: "video", value: dto.make(dto.MsgVideoSchema, { video }) };
    case MsgType.AUDIO:
      return audio && { case: "audio", value: dto.make(dto.MsgAudioSchema, { audio }) };
    default:
      return undefined;
  }
}

function textWithImages(msg: UiMsg, images: UploadedFiles["images"]): dto.MsgText {
  const attachmentList = Array.from(images, ([attachmentId, image]) =>
    dto.make(dto.MsgText_AttachmentSchema, {
      attachmentId,
      attachmentType: dto.MsgTextAttachmentType.IMAGE,
      attachmentContent: { attachment: { case: "image", value: image } },
    }),
  );
  return dto.change(msgTextOf(msg) ?? dto.emptyOf(dto.MsgTextSchema), { attachmentList });
}
