import { FileMsgsSendAction, MediaMsgsSendAction } from "~/actions/media/media_msgs";
import { canWrite, chatPageVm } from "~/pages/chat/chat_page_vm";
import { platform } from "~/platform";
import { currentState, emit } from "~/store/store";
import { cameraCapture } from "~/widgets/camera/camera_capture";
import { openSendFileConfirm } from "~/widgets/lm_message_confirm_dialog/SendFileConfirmDialog";
import { pickMedia } from "~/widgets/media_picker/pick_media";

/** Pictures and videos of this device go into the chat, in the order in which the member selects them. */
export async function mediaSend(chatId: string): Promise<void> {
  const picked = await pickMedia();
  if (!picked) return;
  const files = picked.items.map(({ file }) => file);
  emit(new MediaMsgsSendAction({ chatId, files, needOrigin: picked.isOriginal }));
}

/** Takes a photo or a video for the chat. */
export async function cameraSend(chatId: string): Promise<void> {
  const captured = await cameraCapture({ withRecording: true });
  if (captured) emit(new MediaMsgsSendAction({ chatId, files: [captured], needOrigin: true }));
}

/** Files of any kind. The member may have lost the right to write here while choosing them. */
export async function filesSend(chatId: string): Promise<void> {
  const chosen = await platform.chooseFiles();
  if (chosen.length === 0 || !canWrite(chatPageVm(currentState(), chatId))) return;
  const files = await openSendFileConfirm(chatId, chosen);
  if (files) emit(new FileMsgsSendAction({ chatId, files }));
}
