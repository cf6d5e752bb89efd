/** Attachments of a message while they are uploaded, and its content once they are on the server. */
import type { ChangesOf } from "~/base/record";
import * as dto from "~/dto";
import { getMsg } from "~/store/entries/lookup";
import { msgUpsert } from "~/store/entries/msg_upsert";
import { UiMsgUpload, type VamuxContext } from "~/store/records";
import type { UiMsgUploadType } from "~/store/records/enums";
import { ProgressData } from "~/transfer/progress";
import type { TransferTask } from "~/transfer/task";
import { msgTraitsOf } from "./msg_kinds";

/** Of a message that has one file. */
export function singleUpload(
  uploadType: UiMsgUploadType,
  file: File,
  prepared?: ChangesOf<UiMsgUpload>,
): UiMsgUpload {
  const progress = new ProgressData({ total: file.size });
  return new UiMsgUpload({ uploadId: "0", uploadType, progress, file, ...prepared });
}

/** The file itself and all that was made of it. */
export function uploadFiles(upload: UiMsgUpload): File[] {
  const { file, compressionImage, compressionAudio, compressionVideo } = upload;
  const { origin, large, thumb } = compressionImage ?? compressionVideo?.cover ?? {};
  const parts = [compressionAudio, compressionVideo, origin, large, thumb];
  return [file, ...parts.map((part) => part?.file)].flatMap((each) => each ?? []);
}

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
  if (!msg) return state;
  const { traits, kind, content } = msgTraitsOf(msg);
  const value = traits.uploaded?.(content, uploaded);
  // Nothing for a message that was deleted meanwhile: it has lost its type.
  if (!value) return state;
  const body = { case: kind, value } as dto.MsgBody;
  const msgContent = dto.change(msg.msgContent ?? dto.emptyOf(dto.MsgContentSchema), { body });
  const uploadList = msg.uploadList?.map((upload) => upload.with({ isUp: true }));
  return msgUpsert(state, msgId, { msgContent, uploadList }, { overwrite: true });
}
