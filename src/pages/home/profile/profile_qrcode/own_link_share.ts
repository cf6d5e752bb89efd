/*
 * Copies the invitation or sends it to chosen chats, and tells the member how it went. Both
 * functions first turn down an empty text, so callers may pass the invitation before it is ready.
 */
import { textMsg } from "~/actions/messages/msg_send";
import { showOperationError } from "~/base/operation_error";
import { translator } from "~/base/text";
import { showErrorToast, showSuccessToast } from "~/base/toast";
import { platform } from "~/platform";
import { sendToChosen } from "~/widgets/lm_message_confirm_dialog/send_to_chosen";

const t = translator("pages.home.profile.profile_qrcode");

/** The invitation is empty until its link is there. */
export async function ownLinkCopy(invitation: string): Promise<void> {
  if (!invitation) return showErrorToast(t("share_link.failed", "分享链接失败"));
  // A failed copy ends here, so the success toast appears just when the text was really copied.
  if (!(await platform.copyText(invitation))) return showOperationError();
  showSuccessToast(t("copy.success", "已复制到粘贴板"));
}

export async function ownLinkSend(invitation: string): Promise<void> {
  if (!invitation) return showErrorToast(t("share_link.failed", "分享链接失败"));
  const msg = textMsg(invitation);
  await sendToChosen({
    title: t("share_my_link", "分享我的链接"),
    preview: { msg },
    // The very message shown in the preview is the one that is sent.
    msgs: () => [msg],
    sentText: t("share_link_msg_send.success", "链接发送成功"),
    failedText: t("share_link_msg_send.fail", "链接发送失败"),
  });
}
