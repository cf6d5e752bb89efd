/** What all ways into a room share: asking the server for it, and the step inside. */
import { UserProfileLoadAction } from "~/actions/me/user";
import { isServerRefusal } from "~/api";
import { Refusal } from "~/base/refusal";
import { translate } from "~/base/text";
import type * as dto from "~/dto";
import { isRoomOpen, openRoomChange } from "~/store/calls/open_room";
import { UiCurrentRtcRoom, UiRtcRoomWish } from "~/store/records";
import { currentState, emit, updateState } from "~/store/store";
import { roomStayOut } from "./room_leave";

/** How my devices begin in the room. */
export type RoomDevices = Pick<
  UiCurrentRtcRoom,
  | "defaultMicrophoneStatus"
  | "defaultCameraStatus"
  | "defaultSpeakerStatus"
  | "defaultAudioOutputDevice"
>;

/** The server has let this phone in. */
export type RoomPlace = Pick<dto.RtcRoomJoinResp, "rtcRoomId" | "rtcAuthInfo">;

export interface RoomRequest extends Partial<UiRtcRoomWish> {
  /** Looks after each wait of its own whether the room is still wanted. Gives nothing when there is none to enter. */
  ask(isWanted: () => boolean): Promise<RoomPlace | undefined>;
  enter(place: RoomPlace): void;
}

/**
 * Asks the server for a room, and enters it. Meanwhile I may think better of it, or wish for another one: only the
 * last wish counts. A room that lets this phone in too late is left again, and nobody hears of its failure.
 */
export async function roomRequest({ ask, enter, ...fields }: RoomRequest): Promise<void> {
  const wish = new UiRtcRoomWish(fields);
  if (currentState().uiGlobal.rtcRoomWish?.origin === wish.origin) return; // tapped twice
  const wishSet = (rtcRoomWish?: UiRtcRoomWish) =>
    updateState((state) => openRoomChange(state, { rtcRoomWish }));
  const isWanted = () => currentState().uiGlobal.rtcRoomWish === wish;
  wishSet(wish);
  try {
    const place = await ask(isWanted);
    if (!place) return;
    if (!isWanted()) return void roomStayOut(place.rtcRoomId);
    if (!place.rtcAuthInfo.rtcAuthToken) throw new Refusal();
    enter(place);
  } catch (error) {
    const isNews = isWanted();
    if (isNews) wishSet(undefined);
    // Maybe only the answer got lost, and the others believe me to be there.
    if (wish.rtcRoomId && !isServerRefusal(error)) void roomStayOut(wish.rtcRoomId);
    if (isNews) throw error;
  } finally {
    if (isWanted()) wishSet(undefined);
  }
}

/** Refuses whoever wants to begin with a room while one is open or rings. */
export function busyCheck(): void {
  if (!isRoomOpen(currentState())) return;
  throw new Refusal(
    translate("common.already_in_meeting", "你已在视频会议中，请先退出当前会议再加入"),
  );
}

/** From now on I am in this room, and asked into no other. */
export function roomEnter({ rtcRoomId, rtcAuthInfo }: RoomPlace, devices: RoomDevices): void {
  updateState((state) =>
    openRoomChange(state, {
      currentRtcRoom: new UiCurrentRtcRoom({ ...devices, rtcRoomId, rtcAuthInfo }),
      rtcRoomCreateModal: undefined,
      rtcRoomInvitationList: state.uiGlobal.rtcRoomInvitationList.clear(),
    }),
  );
  emit(new UserProfileLoadAction()); // being in a meeting may show in my status
}
