/*
 * Brings together what concerns notifications: which messages cause one, what it shows, how muted
 * chats are marked, and whether the device allows it. Two sources feed the page:
 * useNotificationSwitches for the notifications themselves and useSettings for the marks of muted
 * chats. On mounting it emits an action to load the device's data. Rows with several choices lead
 * to pages of their own, and their present value is shown here in words.
 */
import { useEffect } from "react";
import { UserDeviceLoadAction } from "~/actions/me/device";
import { nav } from "~/base/nav";
import { useTranslation } from "~/common/useTranslation";
import { useSettings } from "~/pages/home/profile/profile_setting/useSettings";
import { emit } from "~/store/store";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { ListCell } from "~/widgets/cell/ListCell";
import { SwitchCell } from "~/widgets/cell/SwitchCell";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { DevicePermissionCells } from "./DevicePermissionCells";
import {
  changeNotificationSwitches,
  scopeNames,
  scopeOf,
  useNotificationSwitches,
} from "./notification_switches";

/** Of which new messages this device tells, and how chats without notifications show that they have some. */
export function NotificationSettingPage() {
  const { t } = useTranslation("pages.home.profile.profile_setting.notification_setting");
  const switches = useNotificationSwitches();
  const { mutedChatUnreadBadger, showMutedChatUnreadBadgerInNavbar } = useSettings();
  // Runs once on mounting because of the empty list. The short arrow hands the result of emit to
  // React as a cleanup, so emit must return nothing or a function.
  useEffect(() => emit(new UserDeviceLoadAction()), []);

  const scope = scopeOf(switches);
  const kinds = [
    switches.enableNewMessageNotificationMentionMe &&
      t("new_msg_notification_setting.hint.mention_me", "@我"),
    switches.enableNewMessageNotificationMentionAll &&
      t("new_msg_notification_setting.hint.mention_all", "@所有人"),
    switches.enableNewMessageNotificationPrivateChat &&
      t("new_msg_notification_setting.hint.private", "私聊"),
  ].filter(Boolean);
  // The subtitle is false unless the scope is partial, since the kinds say nothing more when all
  // or none are chosen. For muted chats anything but "red_dot" is shown as the grey number. The
  // pages behind these rows lie under setting/notice, although this page is opened under
  // setting/notification, so their paths cannot be built from its own. The cells for the device's
  // permission stand last and draw nothing when there is nothing to ask.
  return (
    <PageNavBar title={t("title", "通知")} safeArea>
      <CellGroup>
        <ListCell
          title={t("new_message_notification", "新消息通知")}
          subtitle={scope === "partial" && kinds.join(t("common.pause_mark", "、"))}
          value={scopeNames()[scope]}
          valueWhole
          onTap={() => nav.push("/home/profile/setting/notice/newMsgNotification")}
        />
        <SwitchCell
          title={t("notification_bar_show_msg_detail", "通知栏显示消息详情")}
          isOn={switches.notificationBarShowMsgDetail}
          onChanged={(isOn) => changeNotificationSwitches({ notificationBarShowMsgDetail: isOn })}
        />
        <SwitchCell
          title={t("disable_new_message_notification_during_meeting", "通话与会议中关闭消息通知")}
          isOn={switches.disableNewMessageNotificationDuringMeeting}
          onChanged={(isOn) =>
            changeNotificationSwitches({ disableNewMessageNotificationDuringMeeting: isOn })
          }
        />
      </CellGroup>
      <CellGroup>
        <ListCell
          title={t("muted_chat_unread_badger", "免打扰聊天的未读消息提醒")}
          value={
            mutedChatUnreadBadger === "red_dot"
              ? t("common.muted_chat_unread_badger.red_dot", "红点")
              : t("common.muted_chat_unread_badger.gray_number", "灰色数字")
          }
          valueWhole
          onTap={() => nav.push("/home/profile/setting/notice/mutedChatUnreadBadger")}
        />
        <ListCell
          title={t("muted_chat_unread_badger_in_navbar", "免打扰聊天在导航栏的消息提醒")}
          value={
            showMutedChatUnreadBadgerInNavbar
              ? t("common.show_muted_chat_unread_badger_in_navbar.show", "展示提醒")
              : t("common.show_muted_chat_unread_badger_in_navbar.hide", "隐藏提醒")
          }
          valueWhole
          onTap={() => nav.push("/home/profile/setting/notice/mutedChatNavbarUnread")}
        />
      </CellGroup>
      <DevicePermissionCells />
    </PageNavBar>
  );
}
