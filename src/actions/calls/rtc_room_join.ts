/** The ways into a room: by a new one, by its id or number, and by an invitation. */
import { UserProfileLoadAction } from "~/actions/me/user";
import { defaultApiClient, isServerRefusal, throwingApiClient } from "~/api";
import { passwordHash } from "~/base/digest";
import { Refusal } from "~/base/refusal";
import { translate } from "~/base/text";
import * as dto from "~/dto";
import { isRoomOpen, openRoomChange } from "~/store/calls/open_room";
import { rtcInvitationRemove } from "~/store/calls/rtc_invitation";
import { entityCache } from "~/store/entity_cache";
import { action } from "~/store/event_bus";
import { UiCurrentRtcRoom, UiRtcRoomCreateModal, type VamuxContext } from "~/store/records";
import { currentState, emit, registerReducer, updateState } from "~/store/store";
import { defaultSpeakerGet } from "./audio_output";
import { roomCreate } from "./room_create";
import { busyCheck, roomInTurn, roomLeave } from "./rtc_room";

/** How my devices begin in the room. */
export type RoomDevices = Pick<
  UiCurrentRtcRoom,
  | "defaultMicrophoneStatus"
  | "defaultCameraStatus"
  | "defaultSpeakerStatus"
  | "defaultAudioOutputDevice"
>;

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

/** Accepts an invitation with these devices, or refuses it. */
export class RtcRoomInvitationAnswerAction extends action<{
  invitationMsgId: string;
  devices?: RoomDevices;
}>() {}

const roomEndedCode = 40300002;

export function rtcRoomJoinReducersRegister() {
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

  registerReducer(RtcRoomInvitationAnswerAction, ({ invitationMsgId, devices }) =>
    devices
      ? roomInTurn(() => invitationAccept(invitationMsgId, devices))
      : invitationReject(invitationMsgId),
  );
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
    if (isOpen && !wish.givenUp?.aborted) enter({ ...wish.devices, rtcRoomId, rtcAuthInfo });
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

async function invitationAccept(invitationMsgId: string, devices: RoomDevices): Promise<void> {
  const invitation = invitationOf(invitationMsgId);
  if (!invitation) return; // tapped twice, or it rings no longer
  const { currentRtcRoom, rtcRoomCallingModal: ownCall } = currentState().uiGlobal;
  if (currentRtcRoom) busyCheck();
  const { rtcRoomId, operatorId } = invitation;
  const isMutual = () =>
    ownCall?.userId === operatorId && currentState().uiMeetingPage.rtcRoomId === ownCall.rtcRoomId;
  try {
    const request = { rtcRoomId, isAccepted: true, invitationMsgId };
    const ask = () => throwingApiClient.rtcRoomJoin(request);
    // When only the answer got lost, the caller believes me to be there.
    const { rtcAuthInfo } = await ask().catch((error) => {
      if (isServerRefusal(error)) throw error;
      return ask();
    });
    if (ownCall && isMutual() && (await isAcceptedFirst(ownCall.rtcRoomId, rtcRoomId))) {
      const rtcRoomEndReason = dto.RtcRoomEndReason.CANCEL;
      void defaultApiClient.rtcRoomLeave({ rtcRoomId, end: true, rtcRoomEndReason });
      return;
    }
    // Two who call each other meet in the room of whose call is accepted.
    void roomLeave({ end: true, rtcRoomEndReason: dto.RtcRoomEndReason.CANCEL });
    enter({ ...devices, rtcRoomId, rtcAuthInfo });
  } catch (error) {
    if (!isServerRefusal(error) || error.code !== roomEndedCode) throw error;
    updateState((state) => rtcInvitationRemove(state, invitationMsgId));
    if (isMutual()) return; // the other one has left their own call for mine
    throw new Refusal(
      translate("pages.meeting.meeting_invitation_card.meeting_is_end", "会议已结束"),
    );
  }
}

/**
 * Two who call each other may also both accept. Each asks after accepting, so the second to accept knows of
 * both, and the first one of no earlier one: they come to the same room.
 */
async function isAcceptedFirst(rtcRoomId: string, otherId: string): Promise<boolean> {
  const itemList = [{ rtcRoomId }, { rtcRoomId: otherId }];
  const { rtcRoomList } = await throwingApiClient.rtcRoomGet({ itemList });
  const acceptedAt = (id: string) => {
    const room = rtcRoomList.find((room) => room.rtcRoomId === id);
    const visits = (room?.rtcRoomMemberList ?? [])
      .map(({ rtcRoomMemberBase }) => rtcRoomMemberBase)
      .filter(({ isCallingMember, userId }) => {
        return !isCallingMember && userId !== room?.rtcRoomBase.rtcRoomCreateUserId;
      });
    return Math.min(...visits.map(({ rtcRoomMemberJoinedAt }) => Number(rtcRoomMemberJoinedAt)));
  };
  const [own, other] = [acceptedAt(rtcRoomId), acceptedAt(otherId)];
  return own < other || (own === other && rtcRoomId < otherId);
}

/** The card goes at once: without a network it would cover the whole app. */
async function invitationReject(invitationMsgId: string): Promise<void> {
  const invitation = invitationOf(invitationMsgId);
  if (!invitation) return;
  updateState((state) => rtcInvitationRemove(state, invitationMsgId));
  const { rtcRoomId } = invitation;
  const request = { rtcRoomId, isAccepted: false, invitationMsgId };
  await defaultApiClient.rtcRoomJoin(request); // unheard, the caller's phone stops by itself
}

function invitationOf(msgId: string): dto.MsgRtcRoomInvitation | undefined {
  const { rtcRoomInvitationList } = currentState().uiGlobal;
  return rtcRoomInvitationList.find(({ invitationMsgId }) => invitationMsgId === msgId)?.invitation;
}

/** From now on I am in this room, and asked into no other. */
function enter(room: RoomDevices & Pick<UiCurrentRtcRoom, "rtcRoomId" | "rtcAuthInfo">): void {
  if (!room.rtcAuthInfo.rtcAuthToken) throw new Refusal();
  updateState((state) =>
    openRoomChange(state, {
      currentRtcRoom: new UiCurrentRtcRoom(room),
      rtcRoomCreateModal: undefined,
      rtcRoomInvitationList: state.uiGlobal.rtcRoomInvitationList.clear(),
    }),
  );
  emit(new UserProfileLoadAction()); // being in a meeting may show in my status
}

function roomPasswordHash(password: string): Promise<string> {
  const { rtcRoomPasswordHashAlgorithm, rtcRoomPasswordHashSalt } = currentState().appInfo.init;
  return passwordHash(password, rtcRoomPasswordHashAlgorithm, rtcRoomPasswordHashSalt);
}
