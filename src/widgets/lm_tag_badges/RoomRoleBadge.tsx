import { useTranslation } from "~/common/useTranslation";
import type { RoomRole } from "~/store/calls/room_roles";
import { TagBadge } from "./TagBadge";

/** Says who keeps order in a call or meeting. */
export function RoomRoleBadge({ role }: { role: RoomRole }) {
  const { t } = useTranslation("pages.meeting.meeting_chat.widgets.meeting_msg_item");
  return role === "host" ? (
    <TagBadge text={t("host", "主持人")} color="blue" />
  ) : (
    <TagBadge text={t("co_host", "联席主持人")} color="purple" />
  );
}
