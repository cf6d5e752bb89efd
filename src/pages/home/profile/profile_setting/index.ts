/** The pages of settings, which load together. */
export { AboutSettingPage } from "./about_setting/AboutSettingPage";
export { AutoLoadOriginalSettingPage } from "./common_setting/AutoLoadOriginalSettingPage";
export { CommonSettingPage } from "./common_setting/CommonSettingPage";
export { FontSettingPage } from "./common_setting/FontSettingPage";
export { LanguageSettingPage } from "./common_setting/LanguageSettingPage";
export { MessageAlignmentSettingPage } from "./common_setting/MessageAlignmentSettingPage";
export { ThemeModeSettingPage } from "./common_setting/ThemeModeSettingPage";
export { ThemeSettingPage } from "./common_setting/ThemeSettingPage";
export { MutedChatNavbarUnreadSettingPage } from "./notification_setting/MutedChatNavbarUnreadSettingPage";
export { MutedChatUnreadBadgerSettingPage } from "./notification_setting/MutedChatUnreadBadgerSettingPage";
export { NewMsgNotificationSettingPage } from "./notification_setting/NewMsgNotificationSettingPage";
export { NotificationSettingPage } from "./notification_setting/NotificationSettingPage";
export { ProfileSettingPage } from "./ProfileSettingPage";
export { PrivacySettingPage } from "./privacy_setting/PrivacySettingPage";
export {
  ContactDisableRangeSettingPage,
  ContactRangeSettingPage,
} from "./privacy_setting/RangeSettingPages";
