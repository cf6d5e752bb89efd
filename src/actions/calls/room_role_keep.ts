import { translator } from "~/base/text";
import { showInfoToast } from "~/base/toast";
import { myRoomRole } from "~/store/calls/room_roles";
import type { VamuxContext } from "~/store/records";
import { sessionEffect } from "~/store/store_effect";

const t = translator("pages.meeting.meeting_page");

/** Tells me when I become a host of the open room. */
export function roomRoleKeep(): void {
  let before: ReturnType<typeof myPlaceOf>;
  sessionEffect(myPlaceOf, (now) => {
    if (before && now?.role) {
      showInfoToast(
        now.role === "host"
          ? t("you_become_to_the_host", "你已成为会议主持人")
          : t("you_become_to_the_co_host", "你已成为会议联席主持人"),
      );
    }
    before = now;
  });
}

/** Nothing until the room has described itself. */
const myPlaceOf = ({ uiMeetingPage: page }: VamuxContext) =>
  page.meeting && { role: myRoomRole(page) };
