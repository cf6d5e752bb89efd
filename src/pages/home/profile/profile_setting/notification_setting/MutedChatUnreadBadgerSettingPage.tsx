/*
 * Lets the member choose between a grey number and a red dot for unread messages in muted chats.
 * Each option shows a sample row and is marked when the stored value equals its own. A tap writes
 * that value through changeSettings, and the page is drawn again from useSettings.
 */
import { useTranslation } from "~/common/useTranslation";
import { LookPanel } from "~/pages/home/profile/profile_setting/LookPanel";
import { changeSettings, useSettings } from "~/pages/home/profile/profile_setting/useSettings";
import { RadioPreviewOption } from "~/widgets/cell/RadioPreviewOption";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { MutedChatItemPreview } from "./MutedChatItemPreview";

/** How a muted chat shows that it has unread messages. */
export function MutedChatUnreadBadgerSettingPage() {
  const { t } = useTranslation(
    "pages.home.profile.profile_setting.notification_setting.muted_chat_unread_badger_setting",
  );
  const { mutedChatUnreadBadger } = useSettings();
  // The two strings are the stored values themselves, and each stands twice in its option, once to
  // compare and once to write. Both must be changed together, or a tapped option would not be
  // marked afterwards.
  return (
    <PageNavBar title={t("title", "免打扰聊天的未读消息提醒")} safeArea>
      <LookPanel caption={t("chat_label", "聊天标记")} stacked>
        <RadioPreviewOption
          label={t("muted_chat_unread_badger.gray_number", "灰色数字")}
          preview={<MutedChatItemPreview />}
          checked={mutedChatUnreadBadger === "gray_number"}
          onSelect={() => changeSettings({ mutedChatUnreadBadger: "gray_number" })}
        />
        <RadioPreviewOption
          label={t("muted_chat_unread_badger.red_dot", "红点")}
          preview={<MutedChatItemPreview redDot />}
          checked={mutedChatUnreadBadger === "red_dot"}
          onSelect={() => changeSettings({ mutedChatUnreadBadger: "red_dot" })}
        />
      </LookPanel>
    </PageNavBar>
  );
}
