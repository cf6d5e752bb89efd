/*
 * Takes messages from the UI, runs the job each one names and sends the outcome back under the
 * same id. Uploads and downloads go through move, which keeps their Transfer in a shared map while
 * they run, so that later messages with that id can steer them. Other jobs need only answer. What
 * the UI replies to calls from a running job arrives here too and is handed on to callAnswered.
 */
import type { DownloadCalls, ToWorker, UploadCalls } from "~/transfer/messages";
import { callAnswered, callsToUi, sendToUi, UiFailure } from "./call_ui";
import { compressImage } from "./compress_image";
import { copyImage, cutImage } from "./cut_image";
import { workerDownload } from "./download";
import { keepCopy } from "./keep_copy";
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
      void move(id, encryptedSizeOf(message.data.file), (transfer) =>
        workerUpload(message.data, callsToUi<UploadCalls>(id), transfer),
      );
      break;
    case "download":
      void move(id, message.data.size, (transfer) =>
        workerDownload(message.data, callsToUi<DownloadCalls>(id), transfer),
      );
      break;
    case "keepCopy":
      void answer(id, () => keepCopy(message.data));
      break;
    case "compressImage":
      void answer(id, () => compressImage(message.data));
      break;
    case "copyImage":
      void answer(id, () => copyImage(message.data));
      break;
    case "cutImage":
      void answer(id, () => cutImage(message.data));
      break;
    case "callReturn":
      callAnswered(id, { data: message.data });
      break;
    case "callReturnError":
      callAnswered(id, { error: message.data });
      break;
    default:
      // The remaining messages bear the name of a Transfer method. Once the transfer has ended its
      // id is gone, and they do nothing.
      transfers.get(id)?.[message.fn]();
  }
}

/** Answers with nothing when the user cancelled it. */
function move(
  id: number,
  total: number,
  work: (transfer: Transfer) => Promise<unknown>,
): Promise<void> {
  const transfer = new Transfer(total, (data) => sendToUi({ fn: "progress", id, data }));
  transfers.set(id, transfer);
  return answer(id, async () => {
    try {
      const result = await work(transfer);
      // Changes nothing after a cancel, so the next line still sees one that came while the last
      // step was finishing.
      transfer.succeed();
      return transfer.isCancelled ? undefined : result;
    } catch (error) {
      transfer.fail();
      if (!transfer.isCancelled) throw error;
      return undefined;
    } finally {
      transfers.delete(id);
    }
  });
}

async function answer(id: number, work: () => Promise<unknown>): Promise<void> {
  try {
    sendToUi({ fn: "complete", id, data: await work() });
  } catch (error) {
    // A UiFailure goes back with its fields intact, anything else only as text.
    const data = error instanceof UiFailure ? error.failure : { message: String(error) };
    sendToUi({ fn: "completeError", id, data });
  }
}
