/*
 * Builds the action sheet of a gallery entry and carries out saving and forwarding. Each action is
 * offered only if the entry has what it needs: a file on the device, a place in a chat, or
 * something that can be sent. Saving takes the best local file. Forwarding turns the preview into
 * a new message, reusing what is on the server and uploading only what isn't, and checks for a
 * recall before and after the choice of recipients.
 */
import { MsgJumpAction } from "~/actions/messages/msg_paging";
import { type MsgToSend, msgToSend } from "~/actions/messages/msg_send";
import { translate, translator } from "~/base/text";
import { showErrorToast, showInfoToast, showSuccessToast } from "~/base/toast";
import { type ActionSheetEntry, showActionSheet } from "~/common/sheet/action_sheet";
import * as dto from "~/dto";
import { isPreviewRecalled } from "~/store/media/image_preview";
import { singleUpload } from "~/store/messages/msg_upload";
import { UiMsgUploadType } from "~/store/records/enums";
import { currentState, emit } from "~/store/store";
import { isGif } from "~/transfer";
import { imageEdit } from "~/widgets/image_editor/image_edit";
import { sendToChosen } from "~/widgets/lm_message_confirm_dialog/send_to_chosen";
import { mediaSave } from "~/widgets/permission/media_save";
import type { MediaGalleryEntry } from "./MediaGalleryEntry";

/**
 * Keys given to t are looked up under this prefix. The recall notice belongs to another widget, so
 * it goes through translate with its full key.
 */
const t = translator("widgets.lm_media_gallery");

/** What one can do with a picture or video. In the simple gallery there is only saving. */
export function mediaGalleryActionSheet(
  entry: MediaGalleryEntry,
  { simpleMode }: { simpleMode: boolean },
): void {
  const { chatId, msgId, chatSeqId, image, video } = entry.preview;
  // Read once for the whole sheet. Editing keeps this very file, while saving asks the entry again
  // when tapped and so gets an original that arrived in the meantime.
  const { localFile } = entry;
  const actions: ActionSheetEntry[] = [];
  if (localFile) {
    const label = entry.isVideo ? t("save_video", "保存视频") : t("save_image", "保存图片");
    actions.push({ label, onTap: () => void mediaEntrySave(entry) });
  }
  // GIFs and videos are left out, and the editor needs the bytes on this device, so a picture that
  // exists only on the server can't be edited yet.
  if (!simpleMode && localFile && !entry.isVideo && !isGif(localFile)) {
    actions.push({
      label: t("edit_image", "编辑图片"),
      onTap: () => void imageEdit(localFile, { sendMode: true }),
    });
  }
  // A chat alone isn't enough; the message must be found by its id or its sequence number. The
  // latter is compared with undefined, so zero still counts.
  if (!simpleMode && chatId && (msgId || chatSeqId !== undefined)) {
    actions.push({
      label: t("common.jump_to_chat", "跳转至聊天"),
      onTap: () => emit(new MsgJumpAction({ chatId, msgId, chatSeqId })),
    });
  }
  // Unlike saving, forwarding needs no local file: a picture or video known to the server is
  // enough.
  if (!simpleMode && (localFile ?? image ?? video)) {
    actions.push({
      label: t("common.forward", "转发"),
      onTap: () => void mediaEntryForward(entry),
    });
  }
  // In simple mode without a local file nothing is left to offer, and no empty sheet is opened.
  if (actions.length > 0) void showActionSheet(actions);
}

/**
 * Shared by the bar's button and the sheet. The parameters read localFile at the moment of the
 * call, and with none there it ends without a toast.
 */
export async function mediaEntrySave({ localFile, isVideo }: MediaGalleryEntry): Promise<void> {
  if (!localFile) return;
  if (await mediaSave(localFile)) {
    showSuccessToast(
      isVideo
        ? t("save_video_to_gallery", "视频已保存至相册")
        : t("save_image_to_gallery", "图片已保存至相册"),
    );
  } else {
    showErrorToast(
      isVideo ? t("save_video_failed", "视频保存失败") : t("save_image_failed", "图片保存失败"),
    );
  }
}

async function mediaEntryForward(entry: MediaGalleryEntry): Promise<void> {
  entry.player?.pause();
  const msg = msgOf(entry);
  if (!msg) return;
  // Gives the message, or tells of the recall and gives undefined. The state is read at each call,
  // so the answer can change between the check just below and the one made when sending.
  const msgs = () => {
    if (!isPreviewRecalled(currentState(), entry.preview)) return [msg];
    showInfoToast(translate("widgets.lm_media_gallery_item.has_recalled", "消息已撤回"));
    return undefined;
  };
  if (!msgs()) return;
  await sendToChosen({
    title: t("forward.title", "转发消息"),
    preview: { msg },
    msgs, // once more: it may be recalled while one chooses
    sentText: t("merge_forward_msg_send.success", "转发成功"),
    failedText: t("merge_forward_msg_send.fail", "转发失败"),
  });
}

/** What exists only on this device goes up once more, for whoever gets it. */
function msgOf({ preview }: MediaGalleryEntry): MsgToSend | undefined {
  // The order matters: what the server has comes before the prepared copies. A preview with both
  // image and compressionImage is sent without a new upload.
  const { image, video, compressionImage, compressionVideo } = preview;
  if (video) {
    return msgToSend({ case: "video", value: dto.make(dto.MsgVideoSchema, { video }) });
  }
  if (image) {
    return msgToSend({ case: "image", value: dto.make(dto.MsgImageSchema, { image }) });
  }
  if (compressionVideo) {
    // The message goes out with an empty body and the upload beside it, since there is no server
    // file to refer to yet.
    const upload = singleUpload(UiMsgUploadType.VIDEO, compressionVideo.file, { compressionVideo });
    return msgToSend({ case: "video", value: dto.emptyOf(dto.MsgVideoSchema) }, [upload]);
  }
  if (compressionImage) {
    // The untouched picture goes up if it was kept, otherwise the large version, which is present
    // in each prepared picture.
    const { file } = compressionImage.origin ?? compressionImage.large;
    const upload = singleUpload(UiMsgUploadType.IMAGE, file, { compressionImage });
    return msgToSend({ case: "image", value: dto.emptyOf(dto.MsgImageSchema) }, [upload]);
  }
  return undefined;
}
