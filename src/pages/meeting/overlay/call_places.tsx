/** Calls have their places above all pages for as long as the state says so. */

import type { ReactNode } from "react";
import { RtcRoomCreateModalCloseAction } from "~/actions/calls/room_sheet";
import { MeetingShrinkAction } from "~/actions/calls/room_stage";
import { nav } from "~/base/nav";
import { CallingPage } from "~/pages/meeting/calling/CallingPage";
import { MeetingCreatePage } from "~/pages/meeting/create/MeetingCreatePage";
import { InvitationList } from "~/pages/meeting/invitation/InvitationList";
import { platform } from "~/platform";
import type { UiRtcRoomCreateModal, VamuxContext } from "~/store/records";
import { MeetingRoute } from "~/store/records/enums";
import { emit } from "~/store/store";
import { storeEffect } from "~/store/store_effect";
import { CallWindow } from "./CallWindow";
import { ringToneKeep } from "./ring_tone";
import { roomPagePreload } from "./room_page";

/**
 * Ties each place to a part of the state: a selector tells whether there is something to show, and
 * the effect opens it and returns the function that takes it away.
 */
export function callPlacesKeep(): void {
  storeEffect(sheetOf, (sheet) => sheet && sheetShow(sheet));
  storeEffect(callOf, (call) => call && keepOpen("calling", <CallingPage call={call} />));
  storeEffect(isInRoom, (isInside) => (isInside ? roomShow() : undefined));
  // Goes by the room's id, whereas the window goes by the route, so either can hold without the
  // other.
  storeEffect(isInCall, (isOpen) => (isOpen ? platform.stayAwake() : undefined));
  storeEffect(isAsked, (isRinging) =>
    isRinging ? keepOpen("ring", <InvitationList />) : undefined,
  );
  ringToneKeep();
}

const sheetOf = ({ uiGlobal }: VamuxContext) => uiGlobal.rtcRoomCreateModal;
const callOf = ({ uiGlobal }: VamuxContext) => uiGlobal.rtcRoomCallingModal;
const isAsked = ({ uiGlobal }: VamuxContext) => !uiGlobal.rtcRoomInvitationList.isEmpty();
const isInCall = ({ uiMeetingPage }: VamuxContext) => uiMeetingPage.rtcRoomId !== undefined;
const isInRoom = ({ uiMeetingPage }: VamuxContext) => uiMeetingPage.route === MeetingRoute.MEETING;
const isShrunk = ({ uiMeetingPage }: VamuxContext) => uiMeetingPage.meeting?.mini ?? false;

/** The back key does nothing there: it would leave someone without an answer. */
function keepOpen(kind: "calling" | "ring", view: ReactNode): () => void {
  const entry = nav.show(kind, { view, onBack: () => {} });
  void roomPagePreload();
  return () => nav.closeCall(entry);
}

function sheetShow(sheet: UiRtcRoomCreateModal): () => void {
  // Changes only the state; the sheet itself goes when the effect that opened it is undone.
  const leave = () => emit(new RtcRoomCreateModalCloseAction());
  const entry = nav.show("lobby", { view: <MeetingCreatePage sheet={sheet} />, onBack: leave });
  void roomPagePreload();
  const stopLeaving = whenPageOpens(leave);
  // Listening ends first, so that closing the entry can't run `leave` once more.
  return () => {
    stopLeaving();
    nav.closeCall(entry);
  };
}

function roomShow(): () => void {
  // The back key makes the call small and doesn't leave the room.
  const shrink = () => emit(new MeetingShrinkAction({ mini: true }));
  const entry = nav.show("call", { view: <CallWindow />, onBack: shrink });
  // Follows the state rather than the back key, so the entry also stops floating when a tap on the
  // small window sets `mini` to false. It lives inside another effect and has to be stopped
  // together with the room.
  const stopFloating = storeEffect(isShrunk, (isFloating = false) => {
    nav.float(entry, isFloating);
  });
  const stopShrinking = whenPageOpens(shrink);
  return () => {
    stopFloating();
    stopShrinking();
    nav.closeCall(entry);
  };
}

/** Whoever opens a page wants to see it. One that closes beneath the call asks for nothing. */
function whenPageOpens(makeWay: () => void): () => void {
  // The entries as they were at the last change. With page A there and B opening, B isn't among
  // them and counts as new; when B closes, A is on top but was known already, so nothing happens.
  let { entries } = nav;
  return nav.listen(() => {
    const { topPage } = nav;
    const isNew = topPage !== undefined && !entries.includes(topPage);
    // Has to come before `makeWay`, which may change `nav` and call this listener again: with the
    // old list the same page would count as new a second time. The comparison needs `nav` to give
    // a new list at a change, as one altered in place would already hold the new page.
    entries = nav.entries;
    if (isNew) makeWay();
  });
}
