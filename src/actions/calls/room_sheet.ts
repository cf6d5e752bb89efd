/** The sheet from which one begins a meeting or joins one, and what it asks for. */
import { defaultApiClient, throwingApiClient } from "~/api";
import { passwordHash } from "~/base/digest";
import * as dto from "~/dto";
import { isRoomOpen, openRoomChange } from "~/store/calls/open_room";
import { entityCache } from "~/store/entity_cache";
import { action } from "~/store/event_bus";
import { UiRtcRoomCreateModal, type VamuxContext } from "~/store/records";
import { currentState, registerReducer, updateState } from "~/store/store";
import { defaultSpeakerGet } from "./audio_output";
import { roomCreate } from "./room_create";
import { busyCheck, type RoomDevices, roomEnter } from "./room_enter";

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
  RoomDevices & {
    rtcRoomId: string;
    rtcRoomPassword?: string;
    /** Ends the wish while the sheet stays open. */
    givenUp?: AbortSignal;
  }
>() {}

/** Asks the server for a room as it is now, by its id or its number. There may be none. */
export class RtcRoomFindAction extends action<
  { rtcRoomId?: string; rtcRoomNumberId?: string },
  readonly dto.RtcRoom[]
>() {}

export function roomSheetReducersRegister() {
  registerReducer(RtcRoomCreateModalOpenAction, async (meeting) => {
    const speaker = await defaultSpeakerGet();
    busyCheck();
    const rtcRoomCreateModal = new UiRtcRoomCreateModal({
      ...meeting,
      speakerStatus: speaker.defaultSpeakerStatus,
      audioOutputDevice: speaker.defaultAudioOutputDevice,
    });
    updateState((state) => {
      const isOpen = rtcRoomCreateModal.equals(sheetOf(state)); // tapped twice
      return isOpen ? state : openRoomChange(state, { rtcRoomCreateModal });
    });
  });
  registerReducer(RtcRoomCreateModalCloseAction, () =>
    updateState((state) => openRoomChange(state, { rtcRoomCreateModal: undefined })),
  );

  registerReducer(RtcRoomMeetingCreateAction, ({ chatId, rtcRoomName, ...devices }) =>
    enterFromSheet({ devices }, () => {
      const rtcRoomType = dto.RtcRoomType.RTC_ROOM_TYPE_MEETING;
      return roomCreate({ rtcRoomType, rtcRoomName, chatId });
    }),
  );

  registerReducer(RtcRoomJoinAction, ({ rtcRoomId, rtcRoomPassword = "", givenUp, ...devices }) =>
    enterFromSheet({ devices, rtcRoomId, givenUp }, async () => {
      try {
        const rtcRoomPasswordHash = rtcRoomPassword && (await roomPasswordHash(rtcRoomPassword));
        const request = { rtcRoomId, isAccepted: true, rtcRoomPasswordHash };
        return await throwingApiClient.rtcRoomJoin(request);
      } catch (error) {
        void entityCache.fetchRtcRooms([rtcRoomId], { force: true }); // it may have ended
        throw error;
      }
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

const sheetOf = ({ uiGlobal }: VamuxContext) => uiGlobal.rtcRoomCreateModal;

interface RoomWish {
  readonly devices: RoomDevices;
  /** A room that is new has none yet. */
  readonly rtcRoomId?: string;
  readonly givenUp?: AbortSignal;
}
/** What the server was asked for and hasn't answered, with the sheet that it was asked from. */
const asked = new Map<RoomWish, UiRtcRoomCreateModal | undefined>();

/**
 * An answer that comes when the sheet has closed, or the wish is given up, changes nothing. It waits for no turn and takes none: one that
 * got lost would hold up whoever calls meanwhile.
 */
async function enterFromSheet(
  wish: RoomWish,
  ask: () => Promise<dto.RtcRoomCreateResp | dto.RtcRoomJoinResp>,
): Promise<void> {
  const sheet = sheetOf(currentState());
  const isAsked = [...asked].some(([{ givenUp }, from]) => from === sheet && !givenUp?.aborted);
  if (isAsked) return; // tapped twice
  busyCheck();
  asked.set(wish, sheet);
  try {
    const { rtcRoomId, rtcAuthInfo } = await ask();
    const isOpen = sheetOf(currentState()) === sheet && !isRoomOpen(currentState());
    asked.delete(wish);
    if (isOpen && !wish.givenUp?.aborted) roomEnter({ ...wish.devices, rtcRoomId, rtcAuthInfo });
    else void stayOut(rtcRoomId);
  } finally {
    asked.delete(wish);
  }
}

/** Unless I have come in by another way, or am about to. Where nobody else is, the room ends with that. */
async function stayOut(rtcRoomId: string): Promise<void> {
  const isInside = currentState().uiMeetingPage.rtcRoomId === rtcRoomId;
  if (isInside || [...asked.keys()].some((wish) => wish.rtcRoomId === rtcRoomId)) return;
  await defaultApiClient.rtcRoomLeave({ rtcRoomId });
  await entityCache.fetchRtcRooms([rtcRoomId], { force: true });
}

function roomPasswordHash(password: string): Promise<string> {
  const { rtcRoomPasswordHashAlgorithm, rtcRoomPasswordHashSalt } = currentState().appInfo.init;
  return passwordHash(password, rtcRoomPasswordHashAlgorithm, rtcRoomPasswordHashSalt);
}
