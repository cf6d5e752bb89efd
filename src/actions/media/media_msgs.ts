/** Pictures, videos, voice clips and files on their way into a chat. */
import {
  MsgOrder,
  MsgSendAction,
  type MsgToSend,
  msgSendQuietly,
  msgToSend,
} from "~/actions/messages/msg_send";
import { BoundedQueue } from "~/base/bounded_queue";
import { QuietRefusal, Refusal } from "~/base/refusal";
import * as dto from "~/dto";
import { action } from "~/store/event_bus";
import { singleUpload } from "~/store/messages/msg_upload";
import { UiMsgUploadType } from "~/store/records/enums";
import { type Outcome, perform, registerReducer } from "~/store/store";
import { audioPrepare, imagePrepare, isImageTooBig, videoPrepare } from "~/transfer";

export class AudioMsgSendAction extends action<{ chatId: string; file: File }>() {}
export class FileMsgsSendAction extends action<{ chatId: string; files: readonly File[] }>() {}

/** Pictures and videos. One that is too big, or that this browser can't read, goes as a file. */
export class MediaMsgsSendAction extends action<{
  chatId: string;
  files: readonly File[];
  /** The untouched pictures are sent as well. */
  needOrigin: boolean;
}>() {}

const VIDEO_SIZE_LIMIT = 500 * 1024 * 1024;
const AUDIO_SIZE_LIMIT = 20 * 1024 * 1024;
const MAX_AUDIO_SECONDS = 60;
/** A photo takes 50 MB while it is read. */
const PREPARED_AT_ONCE = 3;

export function mediaMsgsReducersRegister() {
  registerReducer(AudioMsgSendAction, async ({ chatId, file }) =>
    msgSendQuietly({ target: chatId, ...(await audioMsg(file)) }),
  );
  registerReducer(FileMsgsSendAction, ({ chatId, files }) =>
    sendTogether(chatId, files.map(fileMsg), new MsgOrder()),
  );
  registerReducer(MediaMsgsSendAction, ({ chatId, files, needOrigin }) => {
    const places = new BoundedQueue<File>(PREPARED_AT_ONCE);
    const msgs = files.map(async (file) => {
      await places.put(file);
      return mediaMsg(file, needOrigin)
        .catch(nothingIfRefused)
        .finally(() => places.take());
    });
    // Whatever takes longer keeps no picture waiting.
    return sendTogether(chatId, msgs, new MsgOrder(dto.MsgType.IMAGE));
  });
}

async function sendTogether(
  chatId: string,
  msgs: readonly (MsgToSend | Promise<MsgToSend | undefined>)[],
  order: MsgOrder,
): Promise<void> {
  const sending: Promise<Outcome>[] = [];
  for (const msg of msgs) {
    const ready = await msg;
    if (ready) sending.push(perform(new MsgSendAction({ target: chatId, ...ready, order })));
  }
  if (sending.length < msgs.length) throw new Refusal(); // the others don't even show in the chat
  if ((await Promise.all(sending)).some(({ ok }) => !ok)) throw new QuietRefusal();
}

function nothingIfRefused(error: unknown): undefined {
  if (!(error instanceof Refusal)) throw error;
}

/** A picture or a video shows in the chat as what it is, all else as a file. May fail as `imagePrepare` does. */
export async function mediaMsg(file: File, needOrigin: boolean): Promise<MsgToSend> {
  if (file.type.startsWith("image/")) return imageMsg(file, needOrigin);
  return file.type.startsWith("video/") ? videoMsg(file) : fileMsg(file);
}

async function imageMsg(file: File, needOrigin: boolean): Promise<MsgToSend> {
  const compressionImage = isImageTooBig(file)
    ? undefined
    : await imagePrepare(file, { needOrigin });
  if (!compressionImage) return fileMsg(file);
  const upload = singleUpload(UiMsgUploadType.IMAGE, file, { compressionImage });
  return msgToSend({ case: "image", value: dto.emptyOf(dto.MsgImageSchema) }, [upload]);
}

async function videoMsg(file: File): Promise<MsgToSend> {
  const compressionVideo = file.size < VIDEO_SIZE_LIMIT ? await videoPrepare(file) : undefined;
  if (!compressionVideo) return fileMsg(file);
  const upload = singleUpload(UiMsgUploadType.VIDEO, file, { compressionVideo });
  return msgToSend({ case: "video", value: dto.emptyOf(dto.MsgVideoSchema) }, [upload]);
}

async function audioMsg(file: File): Promise<MsgToSend> {
  const compressionAudio = file.size < AUDIO_SIZE_LIMIT ? await audioPrepare(file) : undefined;
  if (!compressionAudio || compressionAudio.duration > MAX_AUDIO_SECONDS) throw new Refusal();
  const upload = singleUpload(UiMsgUploadType.AUDIO, file, { compressionAudio });
  return msgToSend({ case: "audio", value: dto.emptyOf(dto.MsgAudioSchema) }, [upload]);
}

function fileMsg(file: File): MsgToSend {
  const upload = singleUpload(UiMsgUploadType.FILE, file);
  return msgToSend({ case: "file", value: dto.emptyOf(dto.MsgFileSchema) }, [upload]);
}
