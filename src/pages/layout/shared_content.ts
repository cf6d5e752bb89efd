import { mediaMsg } from "~/actions/media/media_msgs";
import { type MsgToSend, textMsg } from "~/actions/messages/msg_send";
import { openUrl } from "~/actions/open_url";
import { translator } from "~/base/text";
import { showErrorToast } from "~/base/toast";
import type { SharedContent } from "~/platform";
import { addressConfirm } from "~/widgets/address_confirm";
import { sendToChosen } from "~/widgets/lm_message_confirm_dialog/send_to_chosen";

const t = translator("common.sharing_intent");

/** Opens a web address that another app shares, and sends everything else to a chat that the member chooses. */
export async function sharedContentTake({ text, files }: SharedContent): Promise<void> {
  const failedText = t("send.fail", "发送失败");
  if (!text && files.length === 0) return showErrorToast(failedText);

  const address = /^https?:\/\/\S+$/i.exec(text.trim())?.[0];
  if (address && (await addressConfirm(address))) void openUrl(address);
  const texts = address || !text.trim() ? [] : [textMsg(text)];
  if (texts.length + files.length === 0) return;

  const msgs = allMsgs(texts, files); // made ready while the member chooses
  await sendToChosen({
    title: t("title", "选择一个聊天"),
    maxCount: 1,
    preview: msgs.then(([msg, ...others]) => (msg && others.length === 0 ? { msg } : undefined)),
    msgs: () => msgs,
    sentText: t("send.success", "发送成功"),
    failedText,
  });
}

async function allMsgs(texts: readonly MsgToSend[], files: readonly File[]): Promise<MsgToSend[]> {
  const msgs = [...texts];
  // One after the other: a photo takes much memory while it is read.
  for (const file of files) msgs.push(await mediaMsg(file, true));
  return msgs;
}
