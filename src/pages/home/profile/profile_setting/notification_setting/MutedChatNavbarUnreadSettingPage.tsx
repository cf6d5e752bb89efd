/*
 * Lets the member choose whether muted chats count on the message tab, by two previews of that
 * tab. The choice is one boolean in the settings: one option is marked when it is true, the other
 * when it is false. A tap stores it through changeSettings, and the marks follow from useSettings.
 */
import { useTranslation } from "~/common/useTranslation";
import { LookPanel } from "~/pages/home/profile/profile_setting/LookPanel";
import { changeSettings, useSettings } from "~/pages/home/profile/profile_setting/useSettings";
import { RadioPreviewOption } from "~/widgets/cell/RadioPreviewOption";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { MutedChatNavbarPreview } from "./MutedChatNavbarPreview";

/** Whether the message tab tells of chats that are muted. */
export function MutedChatNavbarUnreadSettingPage() {
  const { t } = useTranslation(
    "pages.home.profile.profile_setting.notification_setting.muted_chat_navbar_unread_setting",
  );
  // Renamed for short here; changeSettings below still needs the full key.
  const { showMutedChatUnreadBadgerInNavbar: isShown } = useSettings();
  // The previews differ in showBadge alone and do not depend on the present setting.
  return (
    <PageNavBar title={t("title", "免打扰聊天在导航栏的消息提醒")} safeArea>
      <LookPanel caption={t("navbar_label", "导航栏标记")} stacked>
        <RadioPreviewOption
          label={t("show_muted_chat_unread_badger_in_navbar.show", "展示提醒")}
          preview={<MutedChatNavbarPreview showBadge />}
          checked={isShown}
          onSelect={() => changeSettings({ showMutedChatUnreadBadgerInNavbar: true })}
        />
        <RadioPreviewOption
          label={t("show_muted_chat_unread_badger_in_navbar.hide", "隐藏提醒")}
          preview={<MutedChatNavbarPreview />}
          checked={!isShown}
          onSelect={() => changeSettings({ showMutedChatUnreadBadgerInNavbar: false })}
        />
      </LookPanel>
    </PageNavBar>
  );
}
