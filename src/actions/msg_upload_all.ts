/** The files of a message go up before it is sent. */
import * as dto from "../dto";
import { UiMsgUploadType } from "../store/enums";
import { getMsg } from "../store/lookup";
import {
  msgContentAfterUploads,
  msgUploadProgressSet,
  msgUploadStarted,
  type UploadedFiles,
} from "../store/msg_upload";
import type { UiMsgUpload } from "../store/records";
import { currentState, updateState } from "../store/store";
import { fileUpload, ProgressData, type UploadOptions } from "../transfer";
import type { PreparedAudio } from "../transfer/prepared";

/** All at once. The message is ready to be sent when none of them has failed. */
export async function msgUploadAll(msgId: string): Promise<boolean> {
  const images = new Map<string, dto.FileImage>();
  let uploaded: UploadedFiles = { images };
  const uploads = getMsg(currentState(), msgId)?.uploadList ?? [];
  // A failed upload gives false and doesn't stop the others, so the outcome is known only when all
  // have ended. With results true and false the message keeps its content and the caller gets
  // false.
  const results = await Promise.all(
    uploads.map(async (upload) => {
      const result = await msgUpload(upload, {
        onInit: (task) =>
          updateState((state) => msgUploadStarted(state, msgId, upload.uploadId, task)),
        onProgress: (progress) =>
          updateState((state) => msgUploadProgressSet(state, msgId, upload.uploadId, progress)),
      });
      // Reads and replaces `uploaded` with no await between, so uploads that end close together
      // keep each other's results. Spreading the undefined of a failed one adds nothing.
      uploaded = { ...uploaded, ...result };
      return result !== undefined;
    }),
  );
  if (results.includes(false)) return false;
  // A message without uploads, or one that isn't found, comes here with an empty list: the state
  // stays untouched and the answer is true.
  if (uploads.length > 0) updateState((state) => msgContentAfterUploads(state, msgId, uploaded));
  return true;
}

/** Nothing when it failed. */
async function msgUpload(
  { uploadType, file, compressionAudio }: UiMsgUpload,
  options: UploadOptions,
): Promise<Omit<UploadedFiles, "images"> | undefined> {
  switch (uploadType) {
    case UiMsgUploadType.FILE: {
      const uploaded = await fileUpload(file, options);
      return uploaded && { file: uploaded };
    }
    case UiMsgUploadType.AUDIO: {
      // Without compressionAudio nothing is transferred, and the undefined counts as a failure.
      const audio = compressionAudio && (await audioUpload(compressionAudio, options));
      return audio && { audio };
    }
    default:
      return undefined;
  }
}

/**
 * Keeps its result on the PreparedAudio itself, so a later call with the same object sends nothing
 * again.
 */
async function audioUpload(
  audio: PreparedAudio,
  options: UploadOptions,
): Promise<dto.FileAudio | undefined> {
  if (audio.uploaded) {
    uploadSkip(audio.uploaded.audio, options);
    return audio.uploaded;
  }
  const file = await fileUpload(audio.file, options);
  if (!file) return undefined;
  // Set only after the transfer has succeeded, so a failed one is tried in full next time.
  audio.uploaded = dto.make(dto.FileAudioSchema, { audio: file, audioDuration: audio.duration });
  return audio.uploaded;
}

/** It is on the server already. */
function uploadSkip(file: dto.File, { onProgress }: UploadOptions): void {
  const { encryption, size } = file;
  // Progress counts the bytes that travel: with a size of 1000 and an encryptedSize of 1040 it
  // reports 1040 of 1040. onInit isn't called on this path, as there is no task.
  const total = Number(dto.isSet(file, "encryption") ? encryption.encryptedSize : size);
  onProgress?.(new ProgressData({ loaded: total, total, isSuccessful: true }));
}
