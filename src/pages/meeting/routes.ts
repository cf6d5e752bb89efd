import { page } from "~/widgets/navigator/route";

/** What belongs to the open room and is read while it floats above. */
export const meetingRoutes = {
  "/meeting/sidebar/chat": page(() => import("./chat/MeetingChat"), "MeetingChat"),
  "/meeting/sidebar/member_list": page(
    () => import("./members/SidebarMemberList"),
    "SidebarMemberList",
  ),
};
