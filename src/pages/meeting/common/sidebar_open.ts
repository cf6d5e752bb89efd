import { MeetingShrinkAction } from "~/actions/calls/room_stage";
import { nav } from "~/base/nav";
import { currentState, emit } from "~/store/store";

/**
 * Opens a page that belongs to the open room, which floats above it from then on. One that lies further down
 * closes first, and so leaves what was half written in it to the new one.
 */
export function sidebarOpen(page: "/meeting/sidebar/chat" | "/meeting/sidebar/member_list"): void {
  if (!currentState().uiMeetingPage.meeting) return; // there is nothing to show yet
  const before = nav.find(page);
  if (before && before !== nav.topPage) nav.closeCall(before);
  nav.push(page);
  emit(new MeetingShrinkAction({ mini: true })); // also when the page was open beneath
}
