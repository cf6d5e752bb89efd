import { Map as ImmutableMap, List } from "immutable";
import type { ApiClient } from "~/api/client";
import type { MediaRoomState } from "~/api/rtc/media_room_state";
import { optional, record } from "~/base/record";
import * as dto from "~/dto";
import type { PreparedAudio, PreparedImage, PreparedVideo } from "~/transfer/prepared";
import {
  type MeetingMsgUploadType,
  MeetingRoute,
  MeetingSpeakerButtonStatus,
  MeetingTrackButtonStatus,
} from "./enums";

/** The call or meeting I am in, and how its devices start. */
export class UiCurrentRtcRoom extends record("UiCurrentRtcRoom", {
  rtcRoomId: "",
  rtcAuthInfo: dto.emptyOf(dto.RtcAuthInfoSchema),
  defaultMicrophoneStatus: MeetingTrackButtonStatus.DISABLE,
  defaultCameraStatus: MeetingTrackButtonStatus.DISABLE,
  defaultSpeakerStatus: MeetingSpeakerButtonStatus.DISABLE,
  defaultAudioOutputDevice: optional<string>(),
}) {}

/** The room that I have asked the server for, until it answers or I think better of it. */
export class UiRtcRoomWish extends record("UiRtcRoomWish", {
  /** What was tapped: the id of an invitation or of someone to call, or the sheet of a meeting. */
  origin: "",
  /** A new room has none yet. */
  rtcRoomId: optional<string>(),
}) {}

/** A call that I am placing. */
export class UiRtcRoomCallingModal extends record("UiRtcRoomCallingModal", {
  userId: "",
  rtcRoomId: "",
  rtcAuthInfo: dto.emptyOf(dto.RtcAuthInfoSchema),
  rtcRoomType: optional<dto.RtcRoomType>(),
}) {}

/** The dialog that creates or joins a meeting. */
export class UiRtcRoomCreateModal extends record("UiRtcRoomCreateModal", {
  chatId: optional<string>(),
  rtcRoomId: optional<string>(),
  rtcRoomName: optional<string>(),
  rtcRoomPassword: optional<string>(),
  microphoneStatus: MeetingTrackButtonStatus.DISABLE,
  cameraStatus: MeetingTrackButtonStatus.DISABLE,
  speakerStatus: MeetingSpeakerButtonStatus.DISABLE,
  audioOutputDevice: optional<string>(),
  isJoin: false,
  isJoinByRoomNumber: false,
  rtcRoomNumberId: optional<string>(),
}) {}

export class UiRtcRoomInvitation extends record("UiRtcRoomInvitation", {
  invitation: dto.emptyOf(dto.MsgRtcRoomInvitationSchema),
  invitationMsgId: "",
  /** Here or on another device of mine. */
  isAnswered: false,
}) {}

export class MeetingMsgUpload extends record("MeetingMsgUpload", {
  uploadId: "",
  uploadType: optional<MeetingMsgUploadType>(),
  uri: optional<string>(),
  compressionImage: optional<PreparedImage>(),
  compressionAudio: optional<PreparedAudio>(),
  compressionVideo: optional<PreparedVideo>(),
}) {}

/** A message of a meeting's own chat. */
export class MeetingMsg extends record("MeetingMsg", {
  /** 0 until the server has it. */
  rtcRoomSeqId: 0n,
  /** By this its sender knows it again. */
  rtcRoomSeqIdClient: 0n,
  rtcRoomMsgVersion: 0n,
  rtcRoomMsgType: dto.MsgType.UNKNOWN_MSG,
  rtcRoomMsgStatus: optional<dto.RtcRoomMsg["rtcRoomMsgStatus"]>(),
  rtcRoomMsgContent: dto.emptyOf(dto.MsgContentSchema),
  rtcRoomMsgCreatedAt: 0n,
  rtcRoomSenderId: "",
  rtcRoomSenderMemberId: "",
  uploadList: optional<readonly MeetingMsgUpload[]>(),
}) {}

export class MeetingMsgListItem extends record("MeetingMsgListItem", {
  /** In `msgById`. It stays when the server has the message. */
  key: "",
  time: 0n,
  /** Its place in the order of the chat. */
  rtcRoomSeqIdClient: 0n,
  /** When it arrived on this device, by the server's clock. */
  comeAt: 0n,
}) {}

/** One of the tiles in a room: a member, or the screen that they share. */
export class MeetingTileId extends record("MeetingTileId", {
  rtcRoomMemberId: "",
  isScreenShare: false,
}) {}

export class VamuxContextUiMeetingPageMeeting extends record("VamuxContextUiMeetingPageMeeting", {
  rtcRoomBase: dto.emptyOf(dto.RtcRoomBaseSchema),
  rtcRoomInfo: dto.emptyOf(dto.RtcRoomInfoSchema),
  /** I as a member. */
  rtcRoomMember: dto.emptyOf(dto.RtcRoomMemberSchema),
  rtcRoomJoinUrl: "",
  rtcRoomMemberCount: 0n,
  rtcRoomMemberList: optional<readonly dto.RtcRoomMember[]>(),
  /** Shrunk to a floating window, in its small form, showing the chat. */
  mini: false,
  miniSmall: false,
  miniChat: false,
  msgList: List<MeetingMsgListItem>(),
  msgById: ImmutableMap<string, MeetingMsg>(),
  /** Messages before this one aren't here yet. Absent until the newest have come, 0 once all are here. */
  olderMsgsBefore: optional<bigint>(),
  unreadCount: 0n,
  /** What was written and not sent. */
  chatDraft: optional<dto.MsgText>(),
  /** The tile that is large. The others then stand beside it. */
  pinnedMemberView: optional<MeetingTileId>(),
  /** Who a host asks to change a device, and whether to switch it off. */
  microphoneInviteUserId: optional<string>(),
  microphoneInviteMute: false,
  cameraInviteUserId: optional<string>(),
  cameraInviteMute: false,
  screenInviteUserId: optional<string>(),
  screenInviteMute: false,
  /** Whether what one does in the room lies over the pictures, on a phone that is turned sideways. */
  slidingPanelVisible: false,
}) {}

export class VamuxContextUiMeetingPage extends record("VamuxContextUiMeetingPage", {
  route: MeetingRoute.NONE,
  rtcRoomId: optional<string>(),
  rtcAuthInfo: optional<dto.RtcAuthInfo>(),
  defaultMicrophoneStatus: optional<MeetingTrackButtonStatus>(),
  defaultCameraStatus: optional<MeetingTrackButtonStatus>(),
  defaultSpeakerStatus: optional<MeetingSpeakerButtonStatus>(),
  speakerStatus: MeetingSpeakerButtonStatus.DISABLE,
  defaultAudioOutputDevice: optional<string>(),
  /** The calls that go over the room's own socket, while there is one. */
  ws: optional<ApiClient<never>>(),
  livekitRoomState: optional<MediaRoomState>(),
  meeting: optional<VamuxContextUiMeetingPageMeeting>(),
  /** Tells one meeting from the next. */
  globalId: 0n,
}) {}
