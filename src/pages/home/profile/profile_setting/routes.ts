/*
 * Maps each settings path to the page that shows it. An entry pairs a loader with the name of a
 * page, and the loaders import one of two groups: the general settings or the account security
 * pages. Other pages push these same path strings, for instance from the privacy and security
 * pages, so a path has to change in both places.
 */
import { page } from "~/widgets/navigator/route";

/**
 * The import runs when the function is called, not when the routes are read. Later calls get the
 * same module, since the module system keeps it.
 */
const settingPages = () => import(".");
/**
 * Kept apart from the general pages so that they can load without these. A static import of this
 * folder from the general pages would undo that.
 */
const securityPages = () => import("./security_setting");

/**
 * The second argument is the name of an export, so a page also has to be exported by the index of
 * its group. Renaming a component means changing its name here as well.
 */
export const settingRoutes = {
  "/home/profile/setting": page(settingPages, "ProfileSettingPage"),
  "/home/profile/setting/common": page(settingPages, "CommonSettingPage"),
  "/home/profile/setting/common/language": page(settingPages, "LanguageSettingPage"),
  "/home/profile/setting/common/themeMode": page(settingPages, "ThemeModeSettingPage"),
  "/home/profile/setting/common/theme": page(settingPages, "ThemeSettingPage"),
  "/home/profile/setting/common/font": page(settingPages, "FontSettingPage"),
  "/home/profile/setting/common/messageAlignment": page(
    settingPages,
    "MessageAlignmentSettingPage",
  ),
  "/home/profile/setting/common/autoLoadOriginal": page(
    settingPages,
    "AutoLoadOriginalSettingPage",
  ),
  "/home/profile/setting/notification": page(settingPages, "NotificationSettingPage"),
  "/home/profile/setting/notice/newMsgNotification": page(
    settingPages,
    "NewMsgNotificationSettingPage",
  ),
  "/home/profile/setting/notice/mutedChatUnreadBadger": page(
    settingPages,
    "MutedChatUnreadBadgerSettingPage",
  ),
  "/home/profile/setting/notice/mutedChatNavbarUnread": page(
    settingPages,
    "MutedChatNavbarUnreadSettingPage",
  ),
  "/home/profile/setting/privacy": page(settingPages, "PrivacySettingPage"),
  "/home/profile/setting/privacy/contactRange": page(settingPages, "ContactRangeSettingPage"),
  "/home/profile/setting/privacy/contactDisabledRange": page(
    settingPages,
    "ContactDisableRangeSettingPage",
  ),
  "/home/profile/setting/about": page(settingPages, "AboutSettingPage"),
  "/home/profile/setting/security": page(securityPages, "SecuritySettingPage"),
  "/home/profile/setting/security/loginEmailUpdate": page(securityPages, "LoginEmailUpdatePage"),
  "/home/profile/setting/security/loginPhoneUpdate": page(securityPages, "LoginPhoneUpdatePage"),
  "/home/profile/setting/security/passwordReset": page(securityPages, "PasswordResetSettingPage"),
  "/home/profile/setting/security/twoFactorAuth": page(securityPages, "TwoFactorAuthSettingPage"),
  "/home/profile/setting/security/twoFactorAuth/otp/qrCode": page(securityPages, "OtpQrCodePage"),
  "/home/profile/setting/security/loginDevice": page(securityPages, "LoginDevicePage"),
};
