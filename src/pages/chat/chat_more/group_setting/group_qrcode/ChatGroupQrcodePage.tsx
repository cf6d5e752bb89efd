/*
 * Shows a group's join link as a QR card and offers to save it, share it or change how long it is
 * valid. The expiry drives the page: it goes into the request for the link and into the caption,
 * and a new one loads another link. The card is drawn once the link is there, and QrCardView then
 * hands back a picture file, which the menu's save and share entries work on.
 */
import { useState } from "react";
import { GroupCodeLinkAction } from "~/actions/groups/group_share";
import { iconMore } from "~/common/icons";
import { showActionSheet } from "~/common/sheet/action_sheet";
import { useLoaded } from "~/common/useLoaded";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { chatDisplayName, userBaseLocalizedName } from "~/store/entries/display_name";
import { getChat, getOrg, getUser } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { AwaitedView } from "~/widgets/AwaitedView";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { QrCardView } from "~/widgets/qr_card/QrCardView";
import { qrCardSave, qrCardSend } from "~/widgets/qr_card/qr_card_send";
import { useShareExpiry } from "~/widgets/qr_card/share_expiry";
import styles from "./ChatGroupQrcodePage.module.css";

/** The code by which others find into a group. */
export function ChatGroupQrcodePage({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.chat_more.group_setting.chat_group_qrcode");
  const expiry = useShareExpiry();
  const { expiresAt } = expiry;
  // The expiry is among the dependencies because a link belongs to the expiry it was asked with;
  // without it the caption would change while the code stayed the old one.
  const { value: link, failure } = useLoaded(
    { load: () => new GroupCodeLinkAction({ chatId, expiresAt }) },
    [chatId, expiresAt],
  );
  const group = useStoreSelector((state) => groupCodeVm(state, chatId), [chatId]);
  // Undefined until the card has been drawn as a picture.
  const [picture, setPicture] = useState<File>();
  const captions = [
    t("scan_qrcode_join_group", "扫一扫二维码, 加入{{appName}}群聊"),
    t("share_by_qr_code.content", "此二维码{{expiresAt}}", {
      variables: { expiresAt: expiry.text },
    }),
  ] as const;

  // Built anew at each tap from the current picture. Before there is one, the menu holds nothing
  // but the change of expiry, as there is no file to save or send.
  const more = () =>
    showActionSheet([
      ...(picture
        ? [
            { label: t("save_image", "保存图片"), onTap: () => void qrCardSave(picture) },
            {
              label: t("common.share", "分享"),
              onTap: () =>
                void qrCardSend(picture, {
                  title: t("share_group_qr_code", "分享群二维码"),
                  sentText: t("group_qr_code_msg_send.success", "群二维码发送成功"),
                  failedText: t("group_qr_code_msg_send.fail", "群二维码发送失败"),
                }),
            },
          ]
        : []),
      { label: t("change_expire_date", "更改有效期"), onTap: expiry.change },
    ]);
  // A failure replaces the card but leaves the menu, so choosing another expiry is still possible
  // and starts another load.
  return (
    <PageNavBar
      title={t("title", "群二维码名片")}
      actions={[{ icon: iconMore, label: t("common.more", "更多"), onTap: more }]}
      safeArea
    >
      {failure ? (
        <AwaitedView failure={failure} />
      ) : (
        <div className={styles.page}>
          <QrCardView
            card={group && link ? { ...group, link, captions } : undefined}
            onPicture={setPicture}
          />
        </div>
      )}
    </PageNavBar>
  );
}

function groupCodeVm(state: VamuxContext, chatId: string) {
  const chat = getChat(state, chatId);
  // The organisation on the card is that of the person signed in, not one read from the group.
  // Without an id of their own the lookup uses "0".
  const { orgId } = getUser(state, state.profile.userId)?.userBase ?? {};
  return {
    name: chatDisplayName(state, chat),
    avatar: chat?.chatBase?.groupBase.groupAvatar,
    orgName: userBaseLocalizedName(getOrg(state, orgId || "0")?.orgBase),
  };
}
