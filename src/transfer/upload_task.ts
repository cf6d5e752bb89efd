/*
 * Starts the upload of one file and gives back a task that can be paused, resumed and cancelled.
 * The worker sends the content and reaches back through the calls made here, which get an upload
 * id, the addresses of chunks and at last the file's record. The record doesn't come with the
 * worker's result: the confirming call leaves it in a variable, and the task's result picks it up
 * from there.
 */
import { throwingApiClient } from "~/api";
import { isServerRefusal } from "~/api/api_error";
import type * as dto from "~/dto";
import { platform } from "~/platform";
import { fileWorkerGet, type RunningTask } from "./file_worker";
import { inTurn, isPatient, type TransferRoad } from "./in_turn";
import type { UploadCalls } from "./messages";
import type { ProgressListener } from "./progress";
import { requestAddress } from "./request_address";

/** Gives the file's record on the server, or nothing when the user cancelled. Fails with the reason. */
export function uploadStart(
  file: File,
  onProgress: ProgressListener,
  road?: TransferRoad,
): RunningTask<dto.File | undefined> {
  let confirmed: dto.File | undefined;
  const calls = uploadCalls(file, (record) => {
    confirmed = record;
  });
  const plan = { way: "up", road, size: file.size } as const;
  const job = { file, isPatient: isPatient(plan) };
  // Handed over as a function, so the worker gets nothing before inTurn calls it. The listener is
  // the one that inTurn passes, not the caller's own.
  const begin = (onProgress: ProgressListener) => fileWorkerGet().upload(job, calls, onProgress);
  const { pause, resume, cancel, result } = inTurn(plan, begin, onProgress);
  return { pause, resume, cancel, result: result.then((isDone) => isDone && confirmed) };
}

function uploadCalls({ name, type }: File, onConfirmed: (file: dto.File) => void): UploadCalls {
  return {
    workingFolder: () => platform.workingFolder(),

    async fileUploadPrepare(size) {
      const wanted = { filename: name, size: BigInt(size) };
      const { uploadId, chunkSize, hashAlgorithm } =
        await throwingApiClient.fileUploadPrepare(wanted);
      return { uploadId, chunkSize: Number(chunkSize), hashAlgorithm };
    },

    async fileUploadUrlGet({ uploadId, chunkId, size, hash }) {
      const chunk = { chunkId: BigInt(chunkId), size: BigInt(size), hash };
      // One chunk is asked for at a time, so the first entry of the answer is the one that counts.
      // An empty list or an empty url gives undefined instead of a failure.
      const answer = await throwingApiClient.fileUploadUrlGet({ uploadId, chunkList: [chunk] });
      const address = answer.chunkList[0]?.uploadUrl;
      return address?.url ? requestAddress(address) : undefined;
    },

    async fileUploadConfirm({ uploadId, size, hash, hashAlgorithm, encryption }) {
      const content = { size: BigInt(size), hashList: [{ hashAlgorithm, hash }] };
      try {
        const { file } = await throwingApiClient.fileUploadConfirm({
          ...content,
          uploadId,
          filename: name,
          mime: type || undefined,
          encryption: { ...encryption, encryptedSize: BigInt(encryption.encryptedSize) },
        });
        onConfirmed(file);
      } catch (error) {
        if (!isServerRefusal(error)) throw error;
        // Nothing is confirmed twice. An answer may have got lost, and browsers too repeat what broke off.
        const { isExist, file } = await throwingApiClient.fileUploadHashCheck(content);
        // The same content may be stored under another name from an earlier upload. That record
        // would be the wrong one, so the first refusal is passed on.
        if (!isExist || file.filename !== name) throw error;
        onConfirmed(file);
      }
    },
  };
}
