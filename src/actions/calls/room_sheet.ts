/** The sheet from which one begins a meeting or joins one, and what it asks for. */
import { throwingApiClient } from "~/api";
import { passwordHash } from "~/base/digest";
import * as dto from "~/dto";
import { openRoomChange, roomWishGiveUp } from "~/store/calls/open_room";
import { entityCache } from "~/store/entity_cache";
import { action } from "~/store/event_bus";
import { UiRtcRoomCreateModal } from "~/store/records";
import { currentState, registerReducer, updateState } from "~/store/store";
import { defaultSpeakerGet } from "./audio_output";
import { roomCreate } from "./room_create";
import {
  busyCheck,
  type RoomDevices,
  type RoomPlace,
  type RoomRequest,
  roomEnter,
  roomRequest,
} from "./room_enter";

/** Which meeting is to begin, or to be joined. */
export type MeetingWish = Partial<
  Pick<
    UiRtcRoomCreateModal,
    "chatId" | "rtcRoomId" | "rtcRoomName" | "isJoin" | "isJoinByRoomNumber" | "rtcRoomNumberId"
  >
>;

/** Opens the sheet for a new meeting, or for joining one. */
export class RtcRoomCreateModalOpenAction extends action<MeetingWish>() {}
export class RtcRoomCreateModalCloseAction extends action() {}

export class RtcRoomMeetingCreateAction extends action<
  RoomDevices & { chatId?: string; rtcRoomName: string }
>() {}
export class RtcRoomJoinAction extends action<
  RoomDevices & { rtcRoomId: string; rtcRoomPassword?: string }
>() {}

/** Joining isn't wanted any more, while the sheet stays open. */
export class RtcRoomJoinGiveUpAction extends action() {}

/** Asks the server for a room as it is now, by its id or its number. There may be none. */
export class RtcRoomFindAction extends action<
  { rtcRoomId?: string; rtcRoomNumberId?: string },
  readonly dto.RtcRoom[]
>() {}

const { RTC_ROOM_TYPE_MEETING: MEETING } = dto.RtcRoomType;
/** The origin of all that is asked for from here. It is wanted for as long as the same sheet is open. */
const SHEET = "sheet";

export function roomSheetReducersRegister() {
  registerReducer(RtcRoomCreateModalOpenAction, async (meeting) => {
    const speaker = await defaultSpeakerGet();
    busyCheck();
    const rtcRoomCreateModal = new UiRtcRoomCreateModal({
      ...meeting,
      speakerStatus: speaker.defaultSpeakerStatus,
      audioOutputDevice: speaker.defaultAudioOutputDevice,
    });
    const isOpen = rtcRoomCreateModal.equals(currentState().uiGlobal.rtcRoomCreateModal);
    if (!isOpen) sheetChange(rtcRoomCreateModal); // else tapped twice
  });
  registerReducer(RtcRoomCreateModalCloseAction, () => sheetChange(undefined));
  registerReducer(RtcRoomJoinGiveUpAction, () =>
    updateState((state) => roomWishGiveUp(state, SHEET)),
  );

  registerReducer(RtcRoomMeetingCreateAction, ({ chatId, rtcRoomName, ...devices }) =>
    enterFromSheet(devices, {
      ask: () => roomCreate({ rtcRoomType: MEETING, rtcRoomName, chatId }),
    }),
  );

  registerReducer(RtcRoomJoinAction, ({ rtcRoomId, rtcRoomPassword = "", ...devices }) =>
    enterFromSheet(devices, {
      rtcRoomId,
      ask: async (isWanted) => {
        try {
          const rtcRoomPasswordHash = rtcRoomPassword && (await roomPasswordHash(rtcRoomPassword));
          const request = { rtcRoomId, isAccepted: true, rtcRoomPasswordHash };
          return isWanted() ? await throwingApiClient.rtcRoomJoin(request) : undefined;
        } catch (error) {
          void entityCache.fetchRtcRooms([rtcRoomId], { force: true }); // it may have ended
          throw error;
        }
      },
    }),
  );

  registerReducer(RtcRoomFindAction, async ({ rtcRoomId, rtcRoomNumberId = "" }) => {
    const { rtcRoomList } = rtcRoomId
      ? await throwingApiClient.rtcRoomGet({ itemList: [{ rtcRoomId }] })
      : await throwingApiClient.rtcRoomGetByNumberId({ rtcRoomNumberIdList: [rtcRoomNumberId] });
    entityCache.putRtcRooms(rtcRoomList);
    return rtcRoomList;
  });
}

function sheetChange(rtcRoomCreateModal: UiRtcRoomCreateModal | undefined): void {
  updateState((state) => openRoomChange(roomWishGiveUp(state, SHEET), { rtcRoomCreateModal }));
}

function enterFromSheet(
  devices: RoomDevices,
  request: Pick<RoomRequest, "ask" | "rtcRoomId">,
): Promise<void> {
  busyCheck();
  const enter = (place: RoomPlace) => roomEnter(place, devices);
  return roomRequest({ ...request, origin: SHEET, enter });
}

function roomPasswordHash(password: string): Promise<string> {
  const { rtcRoomPasswordHashAlgorithm, rtcRoomPasswordHashSalt } = currentState().appInfo.init;
  return passwordHash(password, rtcRoomPasswordHashAlgorithm, rtcRoomPasswordHashSalt);
}
