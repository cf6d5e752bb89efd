import { throwingApiClient } from "~/api";
import type * as dto from "~/dto";
import { platform } from "~/platform";
import { fileWorkerGet, type RunningTask } from "./file_worker";
import type { UploadCalls } from "./messages";
import type { ProgressListener } from "./progress";
import { requestAddress } from "./request_address";
import type { TransferTask } from "./task";

export class UploadTask implements TransferTask {
  private running: RunningTask<true | undefined> | undefined;

  constructor(
    private readonly file: File,
    private readonly onProgress?: ProgressListener,
  ) {}

  /** The file's record on the server, or nothing when the user cancelled. Fails with the reason. */
  async start(): Promise<dto.File | undefined> {
    let confirmed: dto.File | undefined;
    const calls = uploadCalls(this.file, (file) => {
      confirmed = file;
    });
    this.running = fileWorkerGet().upload({ file: this.file }, calls, this.onProgress);
    return (await this.running.result) && confirmed;
  }

  pause(): void {
    this.running?.pause();
  }

  resume(): void {
    this.running?.resume();
  }

  cancel(): void {
    this.running?.cancel();
  }
}

function uploadCalls({ name, type }: File, onConfirmed: (file: dto.File) => void): UploadCalls {
  return {
    workingFolder: () => platform.workingFolder(),

    async fileUploadPrepare(size) {
      const answer = await throwingApiClient.fileUploadPrepare({
        filename: name,
        size: BigInt(size),
      });
      if (!answer) return undefined;
      const { uploadId, chunkSize, hashAlgorithm } = answer;
      return { uploadId, chunkSize: Number(chunkSize), hashAlgorithm };
    },

    async fileUploadUrlGet({ uploadId, chunkId, size, hash }) {
      const chunk = { chunkId: BigInt(chunkId), size: BigInt(size), hash };
      const answer = await throwingApiClient.fileUploadUrlGet({ uploadId, chunkList: [chunk] });
      const address = answer?.chunkList[0]?.uploadUrl;
      return address?.url ? requestAddress(address) : undefined;
    },

    async fileUploadConfirm({ uploadId, size, hash, hashAlgorithm, encryption }) {
      const answer = await throwingApiClient.fileUploadConfirm({
        uploadId,
        filename: name,
        mime: type || undefined,
        size: BigInt(size),
        hashList: [{ hashAlgorithm, hash }],
        encryption: { ...encryption, encryptedSize: BigInt(encryption.encryptedSize) },
      });
      if (answer) onConfirmed(answer.file);
      return answer !== undefined;
    },
  };
}
