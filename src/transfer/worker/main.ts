import type { DownloadCalls, Failure, ToWorker, UploadCalls } from "../messages";
import { callAnswered, callsToUi, sendToUi, UiFailure } from "./call_ui";
import { workerDownload } from "./download";
import { Transfer } from "./transfer";
import { encryptedSizeOf, workerUpload } from "./upload";

/** The running ones, by the id of the message that started them. */
const transfers = new Map<number, Transfer>();

addEventListener("message", ({ data }: MessageEvent<ToWorker>) => handle(data));
sendToUi({ fn: "ready" });

function handle(message: ToWorker): void {
  const { id } = message;
  switch (message.fn) {
    case "upload":
      void run(id, encryptedSizeOf(message.data.file), (transfer) =>
        workerUpload(message.data, callsToUi<UploadCalls>(id), transfer),
      );
      break;
    case "download":
      void run(id, message.data.size, (transfer) =>
        workerDownload(message.data, callsToUi<DownloadCalls>(id), transfer),
      );
      break;
    case "callReturn":
      callAnswered(id, { data: message.data });
      break;
    case "callReturnError":
      callAnswered(id, { error: message.data });
      break;
    default:
      transfers.get(id)?.[message.fn]();
  }
}

/** Answers with the result, or with nothing when the user cancelled. */
async function run(
  id: number,
  total: number,
  work: (transfer: Transfer) => Promise<unknown>,
): Promise<void> {
  const transfer = new Transfer(total, (data) => sendToUi({ fn: "progress", id, data }));
  transfers.set(id, transfer);
  try {
    const data = await work(transfer);
    transfer.succeed();
    sendToUi({ fn: "complete", id, data: transfer.isCancelled ? undefined : data });
  } catch (error) {
    transfer.fail();
    if (transfer.isCancelled) sendToUi({ fn: "complete", id, data: undefined });
    else sendToUi({ fn: "completeError", id, data: failureOf(error) });
  } finally {
    transfers.delete(id);
  }
}

function failureOf(error: unknown): Failure {
  return error instanceof UiFailure ? error.failure : { message: String(error) };
}
