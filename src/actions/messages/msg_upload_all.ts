/** The files of a message go up before it is sent. */

import { getMsg } from "~/store/entries/lookup";
import { msgUpsert } from "~/store/entries/msg_upsert";
import {
  msgContentAfterUploads,
  msgUploadProgressSet,
  msgUploadStarted,
  type UploadedFiles,
} from "~/store/messages/msg_upload";
import type { UiMsgUpload } from "~/store/records";
import { UiMsgUploadType } from "~/store/records/enums";
import { currentState, updateState } from "~/store/store";
import {
  audioUploadPrepared,
  fileUpload,
  imageUploadPrepared,
  type UploadOptions,
  videoUploadPrepared,
} from "~/transfer";
import { uploadsReadable } from "./unsent_files";

/** All at once. The message is ready to be sent when none of them has failed. */
export async function msgUploadAll(msgId: string): Promise<boolean> {
  // A message that is gone or has no files counts as ready.
  const uploads = getMsg(currentState(), msgId)?.uploadList ?? [];
  if (uploads.length === 0) return true;
  // Waits for the whole list, and keeps its order in the results. A failed upload doesn't stop the
  // others, as it comes back as undefined instead of throwing.
  const results = await Promise.all(
    uploads.map((upload) =>
      msgUpload(upload, {
        onInit: (task) =>
          updateState((state) => msgUploadStarted(state, msgId, upload.uploadId, task)),
        onProgress: (progress) =>
          updateState((state) => msgUploadProgressSet(state, msgId, upload.uploadId, progress)),
      }),
    ),
  );
  const uploaded = results.filter((result) => result !== undefined);
  if (uploaded.length < uploads.length) {
    // Tries again only if a copy could take some file's place. The next round reads the new list
    // from the store and goes through all of it, and the results of this one are dropped.
    return (await unreadableReplace(msgId)) && msgUploadAll(msgId);
  }
  updateState((state) => msgContentAfterUploads(state, msgId, merged(uploaded)));
  return true;
}

/** Whether there was something to replace. */
async function unreadableReplace(msgId: string): Promise<boolean> {
  const chosen = getMsg(currentState(), msgId)?.uploadList ?? [];
  const uploadList = await uploadsReadable(chosen);
  // Reading takes time, so the list is looked up again. Any other list than the one checked stops
  // the replacing, not just a deleted message.
  const isDeleted = getMsg(currentState(), msgId)?.uploadList !== chosen;
  // The same array comes back when every file can be read. Then the failure had another cause, and
  // a new round would change nothing.
  if (isDeleted || uploadList === chosen) return false;
  updateState((state) => msgUpsert(state, msgId, { uploadList }));
  return true;
}

/** Nothing when it failed. */
async function msgUpload(
  upload: UiMsgUpload,
  options: UploadOptions,
): Promise<Partial<UploadedFiles> | undefined> {
  switch (upload.uploadType) {
    case UiMsgUploadType.IMAGE: {
      const image = await imageUploadPrepared(upload.compressionImage, options);
      // Keyed by upload, since a message can have several images. An undefined image is passed on
      // as the sign of failure.
      return image && { images: new Map([[upload.uploadId, image]]) };
    }
    case UiMsgUploadType.FILE: {
      const file = await fileUpload(upload.file, options);
      return file && { file };
    }
    case UiMsgUploadType.VIDEO: {
      const video = await videoUploadPrepared(upload.compressionVideo, options);
      return video && { video };
    }
    case UiMsgUploadType.AUDIO: {
      const audio = await audioUploadPrepared(upload.compressionAudio, options);
      return audio && { audio };
    }
    default:
      return undefined;
  }
}

function merged(uploaded: readonly Partial<UploadedFiles>[]): UploadedFiles {
  // Two images come as two maps of one entry each. Object.assign alone would keep just the last
  // map, so they are joined first and put in at the end.
  const images = new Map(uploaded.flatMap(({ images }) => [...(images ?? [])]));
  return Object.assign({}, ...uploaded, { images });
}
