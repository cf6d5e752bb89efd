import { translator } from "~/base/text";
import { showInfoToast } from "~/base/toast";
import { isMeetingCoHost, isMeetingHost } from "~/store/calls/room_roles";
import type { VamuxContext, VamuxContextUiMeetingPage } from "~/store/records";
import { sessionEffect } from "~/store/store_effect";

const t = translator("pages.meeting.meeting_page");

/** Tells me when I become a host of the open room. */
export function roomRoleKeep(): void {
  tellOf(isMeetingHost, () => t("you_become_to_the_host", "你已成为会议主持人"));
  tellOf(isMeetingCoHost, () => t("you_become_to_the_co_host", "你已成为会议联席主持人"));
}

function tellOf(hasRole: (page: VamuxContextUiMeetingPage) => boolean, text: () => string): void {
  let had: boolean | undefined;
  const roleOf = ({ uiMeetingPage: page }: VamuxContext) => page.meeting && hasRole(page);
  sessionEffect(roleOf, (has) => {
    if (had === false && has) showInfoToast(text());
    had = has;
  });
}
