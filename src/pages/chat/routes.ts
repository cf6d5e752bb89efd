/*
 * Maps the paths of the chat section to their pages. An entry pairs a dynamic import with the name
 * of the export to show, so the module of a page is fetched when its import function is called and
 * not when this table is loaded. Modules that hold several pages share one import function, named
 * at the top, while the other entries have theirs inline.
 */
import { page } from "~/widgets/navigator/route";

/**
 * Shared by the five group management pages, from the overview down to the ban of members. A
 * module is evaluated once however often it is imported, so a second page of it needs no new
 * download.
 */
const managementPages = () => import("./chat_more/group_setting/group_management");
/**
 * Shared by the four announcement pages: the latest one, the list, the detail and the adding.
 */
const announcementPages = () => import("./chat_more/group_setting/group_announcement");
/**
 * Shared by the four steps of a complaint.
 */
const complainPages = () => import("./chat_more/chat_complain");

/**
 * The keys are the paths given to nav.push, as StickerEditPage does with
 * "/chat/sticker/group/info", so a changed key has to be changed at its callers too. The name
 * after the import must match an export of that module, so renaming a page component means
 * renaming it here. A third argument, "rise", is given for the message selector of a complaint and
 * for the lists of readers and of reactions; the other entries leave it out.
 */
export const chatRoutes = {
  "/chat": page(() => import("./ChatPage"), "ChatPage"),
  "/chat/privateSetting": page(
    () => import("./chat_more/private_setting/PrivateSettingPage"),
    "PrivateSettingPage",
  ),
  "/chat/groupSetting": page(
    () => import("./chat_more/group_setting/GroupSettingPage"),
    "GroupSettingPage",
  ),
  "/chat/groupSetting/member": page(
    () => import("./chat_more/group_setting/group_member/GroupMemberPage"),
    "GroupMemberPage",
  ),
  "/chat/groupSetting/avatarEdit": page(
    () => import("./chat_more/group_setting/group_avatar/GroupAvatarEditPage"),
    "GroupAvatarEditPage",
  ),
  "/chat/groupSetting/management": page(managementPages, "GroupSettingManagementPage"),
  "/chat/groupSetting/manager": page(managementPages, "GroupSettingManagerPage"),
  "/chat/groupSetting/managementEnter": page(managementPages, "GroupSettingManagementEnterPage"),
  "/chat/groupSetting/managementPermission": page(
    managementPages,
    "GroupSettingManagementPermissionPage",
  ),
  "/chat/groupSetting/managementPermission/groupMemberBan": page(
    managementPages,
    "GroupMemberBanPage",
  ),
  "/chat/groupSetting/groupAnnouncementLatest/": page(
    announcementPages,
    "GroupAnnouncementLatestPage",
  ),
  "/chat/groupSetting/groupAnnouncementList": page(announcementPages, "GroupAnnouncementListPage"),
  "/chat/groupSetting/groupAnnouncementDetail": page(
    announcementPages,
    "GroupAnnouncementDetailPage",
  ),
  "/chat/groupSetting/groupAnnouncementAdd": page(announcementPages, "GroupAnnouncementAddPage"),
  "/chat/history": page(
    () => import("./chat_more/chat_history/ChatHistoryPage"),
    "ChatHistoryPage",
  ),
  "/chat/pin": page(() => import("./chat_more/chat_pin/ChatPinPage"), "ChatPinPage"),
  "/chat/complain": page(complainPages, "ChatComplainPage"),
  "/chat/complain/messages": page(complainPages, "ChatComplainMessageSelector", "rise"),
  "/chat/complain/reason": page(complainPages, "ChatComplainReasonPage"),
  "/chat/complain/specificReason": page(complainPages, "ChatComplainSpecificReasonPage"),
  "/chat/message/detail": page(
    () => import("./message_detail/MessageDetailPage"),
    "MessageDetailPage",
  ),
  "/chat/message/readUser": page(
    () => import("./message_users/MessageReadUserPage"),
    "MessageReadUserPage",
    "rise",
  ),
  "/chat/message/reactionUser": page(
    () => import("./message_users/MessageReactionUserPage"),
    "MessageReactionUserPage",
    "rise",
  ),
  "/chat/message/people": page(
    () => import("./message_users/MessagePeoplePage"),
    "MessagePeoplePage",
  ),
  "/chat/message/mergeForward": page(
    () => import("./merge_forward/MergeForwardDetailPage"),
    "MergeForwardDetailPage",
  ),
  "/chat/groupSetting/qrCode": page(
    () => import("./chat_more/group_setting/group_qrcode/ChatGroupQrcodePage"),
    "ChatGroupQrcodePage",
  ),
  "/chat/joinGroupRequestList": page(
    () => import("./join_requests/JoinGroupRequestListPage"),
    "JoinGroupRequestListPage",
  ),
  "/chat/groupMemberJoinRevoke": page(
    () => import("./join_revoke/GroupMemberJoinRevokePage"),
    "GroupMemberJoinRevokePage",
  ),
  "/chat/sticker/edit": page(() => import("./sticker/StickerEditPage"), "StickerEditPage"),
  "/chat/sticker/group/info": page(
    () => import("./sticker/StickerGroupInfoPage"),
    "StickerGroupInfoPage",
  ),
};
