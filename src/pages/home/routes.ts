/*
 * Maps the paths below /home to their pages, for the navigator to open by path. Each entry pairs a
 * dynamic import with the name of the export to show, so a page's code is loaded when the import
 * is called and not along with this table. The paths are the strings given to nav.push, such as
 * the one for a status item, so a path changed here must change at its callers too.
 */
import { page } from "~/widgets/navigator/route";

/**
 * Shared by the five contact entries, which differ only in the export they name; the module itself
 * is loaded once.
 */
const contactPages = () => import("./contact");

/**
 * The second argument has to match an export of the imported module. The optional third one is
 * given only where a page departs from the usual way in.
 */
export const homeRoutes = {
  "/home": page(() => import("./HomePage"), "HomePage", "none"),
  "/home/message/customGroupList": page(
    () => import("./message/custom_group/CustomGroupListPage"),
    "CustomGroupListPage",
  ),
  "/home/message/qrCodeJoinGroupConfirm": page(
    () => import("./message/join_group/QrcodeJoinGroupConfirmPage"),
    "QrcodeJoinGroupConfirmPage",
    "rise",
  ),
  "/home/message/qrCodeScanner": page(
    () => import("./message/qrcode_scanner/QrCodeScannerPage"),
    "QrCodeScannerPage",
  ),
  "/home/message/loginDevice": page(
    () => import("./message/login_device/ManageLoginDevicePage"),
    "ManageLoginDevicePage",
  ),
  "/home/contact/department": page(contactPages, "DepartmentPage"),
  "/home/contact/external_contact": page(contactPages, "ExternalContactPage"),
  "/home/contact/group_list/create": page(contactPages, "CreatedGroupListPage"),
  "/home/contact/group_list/manage": page(contactPages, "ManagedGroupListPage"),
  "/home/contact/group_list/joined": page(contactPages, "JoinedGroupListPage"),
  "/home/rtc/history_detail": page(
    () => import("./rtc/rtc_history_detail/RtcHistoryDetailPage"),
    "RtcHistoryDetailPage",
  ),
  "/home/rtc/history_detail/chat_detail": page(
    () => import("./rtc/rtc_chat_history/RtcChatHistoryPage"),
    "RtcChatHistoryPage",
  ),
  "/home/profile/info": page(
    () => import("./profile/profile_info/ProfileInfoPage"),
    "ProfileInfoPage",
  ),
  "/home/profile/status": page(
    () => import("./profile/profile_status_page/ProfileStatusPage"),
    "ProfileStatusPage",
  ),
  "/home/profile/status/item": page(
    () => import("./profile/profile_status_page/ProfileStatusItemPage"),
    "ProfileStatusItemPage",
  ),
  "/home/profile/favorite": page(
    () => import("./profile/profile_favorite/ProfileFavoritePage"),
    "ProfileFavoritePage",
  ),
  "/home/profile/favorite/detail": page(
    () => import("./profile/profile_favorite/ProfileFavoriteDetailPage"),
    "ProfileFavoriteDetailPage",
  ),
  "/home/profile/qrCode": page(
    () => import("./profile/profile_qrcode/ProfileQrcodePage"),
    "ProfileQrcodePage",
  ),
};
