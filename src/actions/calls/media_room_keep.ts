import type { MediaRoom } from "~/api/rtc/media_room";
import { MediaConnectionState, type MediaRoomState } from "~/api/rtc/media_room_state";
import { logError } from "~/base/log";
import { showOperationError } from "~/base/operation_error";
import { showErrorToast } from "~/base/toast";
import { platform } from "~/platform";
import { openRoomOf, updateUiMeetingPage } from "~/store/calls/open_room";
import { isRoomLostWithMe } from "~/store/calls/room_roles";
import type { VamuxContext } from "~/store/records";
import { currentState } from "~/store/store";
import { sessionEffect } from "~/store/store_effect";
import { callFailed } from "./call_start";
import { lostText, roomEndCatchUp } from "./room_end";
import { roomLeave } from "./room_leave";
import { roomResponseReceive } from "./room_notices";
import { roomTokenGet, roomTokenKeep } from "./room_token";

/** Only a call needs the media client, which is big. */
const loadMediaRoom = () => import("~/api/rtc/media_room");

/** A phone may be wrong about having none. */
const NETWORK_DOUBT_MS = 10_000;

/**
 * Whenever the state says that a room is open, this phone is connected to it, whatever pages show. When
 * the connection is lost for good, the room closes.
 */
export function mediaRoomKeep(): void {
  sessionEffect(openRoomOf, (room) => (room ? connect() : undefined));
  sessionEffect(isAboutToEnter, (isSoon) => {
    if (isSoon) void loadMediaRoom();
  });
}

/** Someone calls, or the sheet of a meeting is open. */
const isAboutToEnter = ({ uiGlobal }: VamuxContext) =>
  uiGlobal.rtcRoomInvitationList.size > 0 || uiGlobal.rtcRoomCreateModal !== undefined;

function connect(): () => void {
  const stopTokens = roomTokenKeep();
  // The state stays as it is: closing pages goes back in the browser's history, which cancels a reload.
  const stopListening = platform.listenToEnd(() => room?.leaveAtOnce());
  let isOver = false;
  let room: MediaRoom | undefined;
  let hasConnected = false;

  const follow = (livekitRoomState: MediaRoomState) => {
    const { connectionState } = livekitRoomState;
    const isConnected = connectionState === MediaConnectionState.Connected;
    if (hasConnected && connectionState === MediaConnectionState.Disconnected) {
      void roomLeave({ end: isRoomLostWithMe(currentState().uiMeetingPage) });
      showErrorToast(lostText());
      return;
    }
    hasConnected ||= isConnected;
    const ws = isConnected ? room?.calls : undefined;
    updateUiMeetingPage((page) => page.with({ livekitRoomState, ws }));
  };

  const begin = async () => {
    const { MediaRoom } = await loadMediaRoom();
    if (isOver) return;
    const { appInfo, uiMeetingPage } = currentState();
    const { rtcAuthInfo } = uiMeetingPage;
    if (!rtcAuthInfo) throw new Error("nothing lets this phone into the room");
    room = new MediaRoom(appInfo, rtcAuthInfo, {
      token: async (silentMs) => {
        if (silentMs !== undefined) {
          await networkAwait();
          if (!isOver) void roomEndCatchUp(silentMs);
        }
        return roomTokenGet();
      },
      received: (response) => isOver || roomResponseReceive(response),
      changed: (state) => isOver || follow(state),
    });
    await room.connect();
  };
  begin().catch(async (error) => {
    if (isOver) return;
    logError("the room can't be reached", error);
    await roomEndCatchUp(0); // it may have ended while this phone came in
    if (isOver) return;
    const { rtcRoomCallingModal: call } = currentState().uiGlobal;
    void roomLeave({ end: call !== undefined });
    showOperationError(call && callFailed(call));
  });

  return () => {
    isOver = true;
    stopTokens();
    stopListening();
    room?.close();
  };
}

/** Tries without a network would fail, and the next one come seconds after it is back. */
function networkAwait(): Promise<void> {
  if (platform.networkKind() !== "none") return Promise.resolve();
  return new Promise((resolve) => {
    const end = () => {
      clearTimeout(timer);
      stopListening();
      resolve();
    };
    const stopListening = platform.listenToNetwork(end);
    const timer = setTimeout(end, NETWORK_DOUBT_MS);
  });
}
