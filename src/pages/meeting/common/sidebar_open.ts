import { MeetingShrinkAction } from "~/actions/calls/room_stage";
import { nav } from "~/base/nav";
import { currentState, emit } from "~/store/store";

/** Opens a page that belongs to the open room, which floats above it from then on. */
export function sidebarOpen(page: "/meeting/sidebar/chat" | "/meeting/sidebar/member_list"): void {
  if (!currentState().uiMeetingPage.meeting) return; // there is nothing to show yet
  nav.push(page);
  emit(new MeetingShrinkAction({ mini: true })); // also when the page was open beneath
}
