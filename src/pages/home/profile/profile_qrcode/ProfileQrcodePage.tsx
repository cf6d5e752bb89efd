/*
 * Offers the member's link in two forms, as a card with a code or as a text to copy, and switches
 * between them in the title bar. Form and expiry together determine which link is loaded; the link
 * then feeds both the card and the invitation. The card view hands its finished picture back
 * through onPicture, and saving or sending the card works on that picture.
 */
import { useState } from "react";
import { OwnLinkAction } from "~/actions/me/own_link";
import { iconLink, iconMore, iconQrcode } from "~/common/icons";
import { showActionSheet } from "~/common/sheet/action_sheet";
import { useLoaded } from "~/common/useLoaded";
import { useTranslation } from "~/common/useTranslation";
import { useOwnFacts } from "~/pages/home/profile/useOwnFacts";
import { AwaitedView } from "~/widgets/AwaitedView";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { QrCardView } from "~/widgets/qr_card/QrCardView";
import { qrCardSave, qrCardSend } from "~/widgets/qr_card/qr_card_send";
import { useShareExpiry } from "~/widgets/qr_card/share_expiry";
import { OwnLinkCard } from "./OwnLinkCard";
import { ownLinkCopy, ownLinkSend } from "./own_link_share";

/** How others find me: a card with a code, or a link inside an invitation. */
export function ProfileQrcodePage() {
  const { t } = useTranslation("pages.home.profile.profile_qrcode");
  const [asCode, setAsCode] = useState(true);
  const expiry = useShareExpiry();
  const { expiresAt } = expiry;
  // Each form has its own link, as asCode goes into the request. Switching the form or changing
  // the expiry therefore loads again.
  const { value: link, failure } = useLoaded(
    { load: () => new OwnLinkAction({ asCode, expiresAt }) },
    [asCode, expiresAt],
  );
  const { userBase, name, orgName } = useOwnFacts();
  // Undefined until the card view has delivered a picture.
  const [picture, setPicture] = useState<File>();

  // Needs both link and name, and is empty until then. The link card takes the empty text for
  // loading, and the copy and send functions refuse it.
  const invitation =
    link && name
      ? t(
          "share_by_link.content",
          "{{name}}请求添加为您的联系人，快点击链接 {{shareLink}} 处理吧！链接{{expiresAt}}。",
          { variables: { name, shareLink: link, expiresAt: expiry.text } },
        )
      : "";
  // Falsy as long as there is no link; the view below gets undefined in that case, never an empty
  // string.
  const card = link && {
    avatar: userBase?.userAvatar,
    name,
    orgName,
    link,
    captions: [
      t("scan_qr_code_tip", "扫一扫二维码，在{{appName}}与我交流"),
      t("share_by_qr_code.content", "此二维码{{expiresAt}}", {
        variables: { expiresAt: expiry.text },
      }),
    ] as const,
  };

  const share = t("common.share", "分享");
  // Without a picture there is nothing to save or send, so the sheet for the code then offers the
  // expiry alone.
  const cardEntries = picture
    ? [
        { label: t("save_picture", "保存图片"), onTap: () => void qrCardSave(picture) },
        {
          label: share,
          onTap: () =>
            void qrCardSend(picture, {
              title: t("share_qr_code_card", "分享二维码名片"),
              sentText: t("qr_code_card_msg_send.success", "二维码名片发送成功"),
              failedText: t("group_qr_card_code_msg_send.fail", "二维码名片发送失败"),
            }),
        },
      ]
    : [];
  // These are offered even before the link is there, since the functions behind them answer an
  // empty invitation with an error toast.
  const linkEntries = [
    { label: t("copy_text", "复制文本"), onTap: () => ownLinkCopy(invitation) },
    { label: share, onTap: () => ownLinkSend(invitation) },
  ];
  // Built at the tap from the entries of the current form; changing the expiry belongs to both.
  const more = () =>
    showActionSheet([
      ...(asCode ? cardEntries : linkEntries),
      { label: t("change_expire_date", "更改有效期"), onTap: expiry.change },
    ]);
  const codeTitle = t("qr_code_card", "二维码名片");
  const linkTitle = t("my_share_link", "我的链接");
  return (
    <PageNavBar
      title={asCode ? codeTitle : linkTitle}
      actions={[
        {
          icon: asCode ? iconLink : iconQrcode,
          label: asCode ? linkTitle : codeTitle,
          // The title shows the current form, whereas icon and label of this action name the other
          // one, to which it leads.
          onTap: () => setAsCode(!asCode),
        },
        { icon: iconMore, label: t("common.more", "更多"), onTap: more },
      ]}
      safeArea
    >
      {failure && <AwaitedView failure={failure} />}
      {!failure && asCode && <QrCardView card={card || undefined} onPicture={setPicture} />}
      {!failure && !asCode && <OwnLinkCard invitation={invitation} />}
    </PageNavBar>
  );
}
