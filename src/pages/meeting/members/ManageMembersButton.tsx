/*
 * Draws the button that opens the member list in the sidebar. It stays disabled until the store
 * says that the room is connected.
 */
import { isRoomConnected } from "~/actions/calls/room_devices";
import { iconUserGroupFill } from "~/common/icons";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { sidebarOpen } from "~/pages/meeting/common/sidebar_open";
import { IconTextButton } from "~/widgets/IconTextButton";
import styles from "./ManageMembersButton.module.css";

/** Leads to everybody in the open room, and says how many they are. */
export function ManageMembersButton({ count }: { count: number }) {
  const { t } = useTranslation("pages.meeting.widgets.footer");
  const isConnected = useStoreSelector(isRoomConnected);
  // The badge appears from 1 upwards; at 0 the comparison yields false, which React doesn't draw.
  // Screen readers skip the number and are left with the label.
  return (
    <IconTextButton
      className={styles.button}
      icon={iconUserGroupFill}
      label={t("manage_member", "管理成员")}
      disabled={!isConnected}
      badge={
        count > 0 && (
          <span className={styles.count} aria-hidden>
            {count}
          </span>
        )
      }
      onTap={() => sidebarOpen("/meeting/sidebar/member_list")}
    />
  );
}
