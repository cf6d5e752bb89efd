/** Calls have their places above all pages for as long as the state says so. */
import { MeetingShrinkAction } from "~/actions/calls/rtc_room";
import { nav } from "~/base/nav";
import type { VamuxContext } from "~/store/records";
import { MeetingRoute } from "~/store/records/enums";
import { emit } from "~/store/store";
import { storeEffect } from "~/store/store_effect";
import { CallWindow } from "./CallWindow";

export function callPlacesKeep(): void {
  storeEffect(isInRoom, (isInside) => (isInside ? roomShow() : undefined));
}

const isInRoom = ({ uiMeetingPage }: VamuxContext) => uiMeetingPage.route === MeetingRoute.MEETING;
const isShrunk = ({ uiMeetingPage }: VamuxContext) => uiMeetingPage.meeting?.mini ?? false;

function roomShow(): () => void {
  const shrink = () => emit(new MeetingShrinkAction({ mini: true }));
  const entry = nav.show("call", { view: <CallWindow />, onBack: shrink });
  const stopFloating = storeEffect(isShrunk, (isFloating = false) => {
    nav.float(entry, isFloating);
    return undefined;
  });
  let page = nav.topPage;
  const stopShrinking = nav.listen(() => {
    if (nav.topPage === page) return;
    page = nav.topPage; // whoever opens one wants to see it
    shrink();
  });
  return () => {
    stopFloating();
    stopShrinking();
    nav.closeCall(entry);
  };
}
