import { type PagesOf, page } from "~/widgets/navigator/route";
import { SplashPage } from "./splash/SplashPage";

const complainPages = () => import("./chat/chat_more/chat_complain");
const contactPages = () => import("./home/contact");
const settingPages = () => import("./home/profile/profile_setting");
const securityPages = () => import("./home/profile/profile_setting/security_setting");
const managementPages = () => import("./chat/chat_more/group_setting/group_management");
const announcementPages = () => import("./chat/chat_more/group_setting/group_announcement");

/**
 * Every page by its name. Its properties are what one opens it with, and what it gives to `answer` is
 * what one gets. The first belongs to the app's first script; the others load when opened.
 */
export const routes = {
  "/splash": { load: () => SplashPage, motion: "none" },
  "/login": page(async () => (await import("./login/LoginPage")).LoginPage, "none"),
  "/login/setting": page(
    async () => (await import("./login/setting/LoginSettingPage")).LoginSettingPage,
  ),
  "/login/activate": page(
    async () => (await import("./login/activate/UserActivatePage")).UserActivatePage,
  ),
  "/login/passwordReset": page(
    async () => (await import("./login/password_reset/PasswordResetPage")).PasswordResetPage,
  ),
  "/login/confirm": page(
    async () => (await import("./login_confirm/LoginConfirmPage")).LoginConfirmPage,
    "rise",
  ),
  "/two_factor_auth": page(
    async () => (await import("./two_factor_auth/TwoFactorAuthPage")).TwoFactorAuthPage,
  ),
  "/home": page(async () => (await import("./home/HomePage")).HomePage, "none"),
  "/home/message/customGroupList": page(
    async () =>
      (await import("./home/message/custom_group/CustomGroupListPage")).CustomGroupListPage,
  ),
  "/home/message/qrCodeJoinGroupConfirm": page(
    async () =>
      (await import("./home/message/join_group/QrcodeJoinGroupConfirmPage"))
        .QrcodeJoinGroupConfirmPage,
    "rise",
  ),
  "/home/message/qrCodeScanner": page(
    async () => (await import("./home/message/qrcode_scanner/QrCodeScannerPage")).QrCodeScannerPage,
  ),
  "/home/message/loginDevice": page(
    async () =>
      (await import("./home/message/login_device/ManageLoginDevicePage")).ManageLoginDevicePage,
  ),

  "/home/contact/department": page(async () => (await contactPages()).DepartmentPage),
  "/home/contact/external_contact": page(async () => (await contactPages()).ExternalContactPage),
  "/home/contact/group_list/create": page(async () => (await contactPages()).CreatedGroupListPage),
  "/home/contact/group_list/manage": page(async () => (await contactPages()).ManagedGroupListPage),
  "/home/contact/group_list/joined": page(async () => (await contactPages()).JoinedGroupListPage),

  "/home/profile/info": page(
    async () => (await import("./home/profile/profile_info/ProfileInfoPage")).ProfileInfoPage,
  ),
  "/home/profile/status": page(
    async () =>
      (await import("./home/profile/profile_status_page/ProfileStatusPage")).ProfileStatusPage,
  ),
  "/home/profile/status/item": page(
    async () =>
      (await import("./home/profile/profile_status_page/ProfileStatusItemPage"))
        .ProfileStatusItemPage,
  ),
  "/home/profile/favorite": page(
    async () =>
      (await import("./home/profile/profile_favorite/ProfileFavoritePage")).ProfileFavoritePage,
  ),
  "/home/profile/favorite/detail": page(
    async () =>
      (await import("./home/profile/profile_favorite/ProfileFavoriteDetailPage"))
        .ProfileFavoriteDetailPage,
  ),
  "/home/profile/qrCode": page(
    async () => (await import("./home/profile/profile_qrcode/ProfileQrcodePage")).ProfileQrcodePage,
  ),
  "/home/profile/setting": page(async () => (await settingPages()).ProfileSettingPage),
  "/home/profile/setting/common": page(async () => (await settingPages()).CommonSettingPage),
  "/home/profile/setting/common/language": page(
    async () => (await settingPages()).LanguageSettingPage,
  ),
  "/home/profile/setting/common/themeMode": page(
    async () => (await settingPages()).ThemeModeSettingPage,
  ),
  "/home/profile/setting/common/theme": page(async () => (await settingPages()).ThemeSettingPage),
  "/home/profile/setting/common/font": page(async () => (await settingPages()).FontSettingPage),
  "/home/profile/setting/common/messageAlignment": page(
    async () => (await settingPages()).MessageAlignmentSettingPage,
  ),
  "/home/profile/setting/common/autoLoadOriginal": page(
    async () => (await settingPages()).AutoLoadOriginalSettingPage,
  ),
  "/home/profile/setting/notification": page(
    async () => (await settingPages()).NotificationSettingPage,
  ),
  "/home/profile/setting/notice/newMsgNotification": page(
    async () => (await settingPages()).NewMsgNotificationSettingPage,
  ),
  "/home/profile/setting/notice/mutedChatUnreadBadger": page(
    async () => (await settingPages()).MutedChatUnreadBadgerSettingPage,
  ),
  "/home/profile/setting/notice/mutedChatNavbarUnread": page(
    async () => (await settingPages()).MutedChatNavbarUnreadSettingPage,
  ),
  "/home/profile/setting/privacy": page(async () => (await settingPages()).PrivacySettingPage),
  "/home/profile/setting/privacy/contactRange": page(
    async () => (await settingPages()).ContactRangeSettingPage,
  ),
  "/home/profile/setting/privacy/contactDisabledRange": page(
    async () => (await settingPages()).ContactDisableRangeSettingPage,
  ),
  "/home/profile/setting/about": page(async () => (await settingPages()).AboutSettingPage),
  "/home/profile/setting/security": page(async () => (await securityPages()).SecuritySettingPage),
  "/home/profile/setting/security/loginEmailUpdate": page(
    async () => (await securityPages()).LoginEmailUpdatePage,
  ),
  "/home/profile/setting/security/loginPhoneUpdate": page(
    async () => (await securityPages()).LoginPhoneUpdatePage,
  ),
  "/home/profile/setting/security/passwordReset": page(
    async () => (await securityPages()).PasswordResetSettingPage,
  ),
  "/home/profile/setting/security/twoFactorAuth": page(
    async () => (await securityPages()).TwoFactorAuthSettingPage,
  ),
  "/home/profile/setting/security/twoFactorAuth/otp/qrCode": page(
    async () => (await securityPages()).OtpQrCodePage,
  ),
  "/home/profile/setting/security/loginDevice": page(
    async () => (await securityPages()).LoginDevicePage,
  ),

  "/chat": page(async () => (await import("./chat/ChatPage")).ChatPage),
  "/chat/privateSetting": page(
    async () =>
      (await import("./chat/chat_more/private_setting/PrivateSettingPage")).PrivateSettingPage,
  ),
  "/chat/groupSetting": page(
    async () => (await import("./chat/chat_more/group_setting/GroupSettingPage")).GroupSettingPage,
  ),
  "/chat/groupSetting/member": page(
    async () =>
      (await import("./chat/chat_more/group_setting/group_member/GroupMemberPage")).GroupMemberPage,
  ),
  "/chat/groupSetting/avatarEdit": page(
    async () =>
      (await import("./chat/chat_more/group_setting/group_avatar/GroupAvatarEditPage"))
        .GroupAvatarEditPage,
  ),
  "/chat/groupSetting/management": page(
    async () => (await managementPages()).GroupSettingManagementPage,
  ),
  "/chat/groupSetting/manager": page(async () => (await managementPages()).GroupSettingManagerPage),
  "/chat/groupSetting/managementEnter": page(
    async () => (await managementPages()).GroupSettingManagementEnterPage,
  ),
  "/chat/groupSetting/managementPermission": page(
    async () => (await managementPages()).GroupSettingManagementPermissionPage,
  ),
  "/chat/groupSetting/managementPermission/groupMemberBan": page(
    async () => (await managementPages()).GroupMemberBanPage,
  ),
  "/chat/groupSetting/groupAnnouncementLatest/": page(
    async () => (await announcementPages()).GroupAnnouncementLatestPage,
  ),
  "/chat/groupSetting/groupAnnouncementList": page(
    async () => (await announcementPages()).GroupAnnouncementListPage,
  ),
  "/chat/groupSetting/groupAnnouncementDetail": page(
    async () => (await announcementPages()).GroupAnnouncementDetailPage,
  ),
  "/chat/groupSetting/groupAnnouncementAdd": page(
    async () => (await announcementPages()).GroupAnnouncementAddPage,
  ),
  "/chat/history": page(
    async () => (await import("./chat/chat_more/chat_history/ChatHistoryPage")).ChatHistoryPage,
  ),
  "/chat/pin": page(
    async () => (await import("./chat/chat_more/chat_pin/ChatPinPage")).ChatPinPage,
  ),
  "/chat/complain": page(async () => (await complainPages()).ChatComplainPage),
  "/chat/complain/messages": page(
    async () => (await complainPages()).ChatComplainMessageSelector,
    "rise",
  ),
  "/chat/complain/reason": page(async () => (await complainPages()).ChatComplainReasonPage),
  "/chat/complain/specificReason": page(
    async () => (await complainPages()).ChatComplainSpecificReasonPage,
  ),
  "/chat/message/detail": page(
    async () => (await import("./chat/message_detail/MessageDetailPage")).MessageDetailPage,
  ),
  "/chat/message/readUser": page(
    async () => (await import("./chat/message_users/MessageReadUserPage")).MessageReadUserPage,
    "rise",
  ),
  "/chat/message/reactionUser": page(
    async () =>
      (await import("./chat/message_users/MessageReactionUserPage")).MessageReactionUserPage,
    "rise",
  ),
  "/chat/message/people": page(
    async () => (await import("./chat/message_users/MessagePeoplePage")).MessagePeoplePage,
  ),
  "/chat/message/mergeForward": page(
    async () =>
      (await import("./chat/merge_forward/MergeForwardDetailPage")).MergeForwardDetailPage,
  ),
  "/chat/groupSetting/qrCode": page(
    async () =>
      (await import("./chat/chat_more/group_setting/group_qrcode/ChatGroupQrcodePage"))
        .ChatGroupQrcodePage,
  ),
  "/chat/joinGroupRequestList": page(
    async () =>
      (await import("./chat/join_requests/JoinGroupRequestListPage")).JoinGroupRequestListPage,
  ),
  "/chat/groupMemberJoinRevoke": page(
    async () =>
      (await import("./chat/join_revoke/GroupMemberJoinRevokePage")).GroupMemberJoinRevokePage,
  ),
  "/chat/sticker/edit": page(
    async () => (await import("./chat/sticker/StickerEditPage")).StickerEditPage,
  ),
  "/chat/sticker/group/info": page(
    async () => (await import("./chat/sticker/StickerGroupInfoPage")).StickerGroupInfoPage,
  ),
  "/searchGlobal": page(
    async () => (await import("./search_global/SearchGlobalPage")).SearchGlobalPage,
  ),
  "/userCard/info": page(async () => (await import("./user_card/UserCardPage")).UserCardPage),
  "/userCard/setting": page(
    async () => (await import("./user_card/setting/UserCardSettingPage")).UserCardSettingPage,
  ),
  "/home/userCard/descriptionSetting": page(
    async () => (await import("./user_card/setting/DescriptionSettingPage")).DescriptionSettingPage,
  ),
  "/media/picker": page(
    async () => (await import("~/widgets/media_picker/MediaPickerPage")).MediaPickerPage,
    "rise",
  ),
  "/media/picker/preview": page(
    async () => (await import("~/widgets/media_picker/MediaPreviewPage")).MediaPreviewPage,
    "fade",
  ),
  "/common/chat_selector": page(
    async () => (await import("~/widgets/lm_chat_selector/ChatSelectorPage")).ChatSelectorPage,
    "rise",
  ),
  "/common/chat_selector/selected": page(
    async () =>
      (await import("~/widgets/lm_chat_selector/ChatSelectorSelectedPage"))
        .ChatSelectorSelectedPage,
  ),
  "/common/recipients": page(
    async () => (await import("~/widgets/lm_message_confirm_dialog/RecipientsPage")).RecipientsPage,
  ),
  "/common/webview": page(
    async () => (await import("~/widgets/lm_webview/LmWebViewPage")).LmWebViewPage,
  ),
  "/common/text_edit": page(
    async () => (await import("~/widgets/lm_text_edit_page/LmTextEditPage")).LmTextEditPage,
  ),
  "/media/camera": page(
    async () => (await import("~/widgets/camera/CameraCapturePage")).CameraCapturePage,
    "rise",
  ),
  "/media/confirm": page(
    async () => (await import("~/widgets/photo_confirm/PhotoConfirmPage")).PhotoConfirmPage,
    "fade",
  ),
  "/media/crop": page(
    async () => (await import("~/widgets/image_crop/ImageCropPage")).ImageCropPage,
    "fade",
  ),
  "/media/edit": page(
    async () => (await import("~/widgets/image_editor/LmImageEditor")).LmImageEditor,
    "fade",
  ),
  "/media/gallery": page(
    async () => (await import("./media_gallery/LmMediaGallery")).LmMediaGallery,
    "fade",
  ),
} as const;

declare module "~/base/nav" {
  interface Pages extends PagesOf<typeof routes> {}
}
