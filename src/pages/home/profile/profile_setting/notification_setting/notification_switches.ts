/** Of which new messages this device tells. Each device has its own choice, which the server keeps. */
import { UserDeviceInfoUpdateAction } from "~/actions/me/device";
import { translate } from "~/base/text";
import { useStoreSelector } from "~/common/useStoreSelector";
import * as dto from "~/dto";
import { emit } from "~/store/store";

type Switches = dto.UserDeviceInfo_NotificationSetting;

export type NotificationScope = "all" | "partial" | "none";

/** Until the server has told of this device, it tells of everything. */
const allOn = dto.make(dto.UserDeviceInfo_NotificationSettingSchema, {
  enableNewMessageNotification: true,
  enableNewMessageNotificationAll: true,
  enableNewMessageNotificationMentionMe: true,
  enableNewMessageNotificationMentionAll: true,
  enableNewMessageNotificationPrivateChat: true,
  disableNewMessageNotificationDuringMeeting: true,
  notificationBarShowMsgDetail: true,
});

export function useNotificationSwitches(): Switches {
  return (
    useStoreSelector(({ profile }) => profile.userDevice?.userDeviceInfo.notificationSetting) ??
    allOn
  );
}

/** They show the change when the server has it. */
export function changeNotificationSwitches(changes: Partial<Omit<Switches, "$typeName">>): void {
  const update = (info: dto.UserDeviceInfo) =>
    dto.change(info, { notificationSetting: dto.change(info.notificationSetting, changes) });
  emit(new UserDeviceInfoUpdateAction({ update }));
}

export function scopeOf(switches: Switches): NotificationScope {
  if (!switches.enableNewMessageNotification) return "none";
  return switches.enableNewMessageNotificationAll ? "all" : "partial";
}

/** "partial" leaves the single kinds as they are. */
export function changeScope(scope: NotificationScope): void {
  const isOn = scope === "all";
  changeNotificationSwitches({
    enableNewMessageNotification: scope !== "none",
    enableNewMessageNotificationAll: isOn,
    ...(scope !== "partial" && {
      enableNewMessageNotificationMentionMe: isOn,
      enableNewMessageNotificationMentionAll: isOn,
      enableNewMessageNotificationPrivateChat: isOn,
    }),
  });
}

export const scopeNames = (): Record<NotificationScope, string> => ({
  all: translate("common.new_message_notification.all", "全部新消息"),
  partial: translate("common.new_message_notification.partial", "部分新消息"),
  none: translate("common.new_message_notification.none", "全部不通知"),
});
