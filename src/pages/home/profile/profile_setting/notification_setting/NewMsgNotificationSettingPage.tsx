/*
 * Sets which new messages cause a notification, first by a scope and then, for the partial scope,
 * by kind. The scope is not kept here but worked out by scopeOf from the notification switches.
 * Taps go through changeScope or changeNotificationSwitches, and the page is drawn again from
 * useNotificationSwitches.
 */
import { useTranslation } from "~/common/useTranslation";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { CheckCell } from "~/widgets/cell/CheckCell";
import { SwitchCell } from "~/widgets/cell/SwitchCell";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import {
  changeNotificationSwitches,
  changeScope,
  scopeNames,
  scopeOf,
  useNotificationSwitches,
} from "./notification_switches";

export function NewMsgNotificationSettingPage() {
  const { t } = useTranslation(
    "pages.home.profile.profile_setting.notification_setting.new_msg_notification_setting",
  );
  const switches = useNotificationSwitches();
  // Derived on each render, so the mark and the group below rest on the same switches.
  const current = scopeOf(switches);
  const names = scopeNames();
  // The switches for mentions and private chats appear just for "partial". Each one sends a single
  // field, so the change names no other switch.
  return (
    <PageNavBar title={t("title", "新消息通知")} safeArea>
      <CellGroup>
        {(["all", "partial", "none"] as const).map((scope) => (
          <CheckCell
            key={scope}
            title={names[scope]}
            checked={scope === current}
            onTap={() => changeScope(scope)}
          />
        ))}
      </CellGroup>
      {current === "partial" && (
        <CellGroup>
          <SwitchCell
            title={t("mention_me", "@我的消息")}
            isOn={switches.enableNewMessageNotificationMentionMe}
            onChanged={(isOn) =>
              changeNotificationSwitches({ enableNewMessageNotificationMentionMe: isOn })
            }
          />
          <SwitchCell
            title={t("mention_all", "@所有人的消息")}
            isOn={switches.enableNewMessageNotificationMentionAll}
            onChanged={(isOn) =>
              changeNotificationSwitches({ enableNewMessageNotificationMentionAll: isOn })
            }
          />
          <SwitchCell
            title={t("private", "私聊消息")}
            isOn={switches.enableNewMessageNotificationPrivateChat}
            onChanged={(isOn) =>
              changeNotificationSwitches({ enableNewMessageNotificationPrivateChat: isOn })
            }
          />
        </CellGroup>
      )}
    </PageNavBar>
  );
}
