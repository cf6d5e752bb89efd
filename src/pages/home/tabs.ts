import {
  iconDriveFolder,
  iconMessage,
  iconMessageFill,
  iconPhoneCamera,
  iconUser,
  iconUserFill,
  iconUserGroup,
  iconUserGroupFill,
} from "~/common/icons";
import { UiCurrentTab } from "~/store/records/tabs";

/** The pages of the home, in the order of the bar. */
export const homeTabs = [
  {
    tab: UiCurrentTab.MESSAGE,
    key: "common.message",
    text: "消息",
    icon: iconMessage,
    activeIcon: iconMessageFill,
  },
  {
    tab: UiCurrentTab.RTC,
    key: "common.meeting",
    text: "视频会议",
    icon: iconPhoneCamera,
    activeIcon: iconPhoneCamera,
  },
  {
    tab: UiCurrentTab.CONTACT,
    key: "common.contact",
    text: "通讯录",
    icon: iconUserGroup,
    activeIcon: iconUserGroupFill,
  },
  {
    tab: UiCurrentTab.DRIVE,
    key: "common.drive",
    text: "云盘",
    icon: iconDriveFolder,
    activeIcon: iconDriveFolder,
  },
  {
    tab: UiCurrentTab.ME,
    key: "common.me",
    text: "我",
    icon: iconUser,
    activeIcon: iconUserFill,
  },
] as const;
