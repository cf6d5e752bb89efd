import type { Translate } from "~/base/text";
import { useTranslation } from "~/common/useTranslation";
import type { RoomRole } from "~/store/calls/room_roles";
import { TagBadge } from "./TagBadge";

interface RoomRoleBadgeProps {
  readonly role: RoomRole;
  /** Where it stands: an organisation may word it differently there. */
  readonly place: "chat" | "list";
}

/** Says who keeps order in a call or meeting. */
export function RoomRoleBadge({ role, place }: RoomRoleBadgeProps) {
  const { t: chat } = useTranslation("pages.meeting.meeting_chat.widgets.meeting_msg_item");
  const { t: list } = useTranslation("meeting.pages.MeetingPage.MeetingSidebar.SidebarMemberItem");
  return roleBadge(place === "list" ? list : chat, role);
}

function roleBadge(t: Translate, role: RoomRole) {
  return role === "host" ? (
    <TagBadge text={t("host", "主持人")} color="blue" />
  ) : (
    <TagBadge text={t("co_host", "联席主持人")} color="purple" />
  );
}
