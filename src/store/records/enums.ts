/** Enumerations of the store. The value of a member is its text form. */

export enum AuthStatus {
  success = "AuthStatus.success",
  error = "AuthStatus.error",
  expired = "AuthStatus.expired",
}

export enum UiMsgSelectMode {
  None = "UiMsgSelectMode.None",
  Forward = "UiMsgSelectMode.Forward",
  Complain = "UiMsgSelectMode.Complain",
}

export enum MeetingRoute {
  NONE = "MeetingRoute.NONE",
  CALLING = "MeetingRoute.CALLING",
  CREATE = "MeetingRoute.CREATE",
  MEETING = "MeetingRoute.MEETING",
}

/** State of the microphone or camera button; NO_GRANTED: the permission is missing. */
export enum MeetingTrackButtonStatus {
  DISABLE = "MeetingTrackButtonStatus.DISABLE",
  ENABLE = "MeetingTrackButtonStatus.ENABLE",
  NO_GRANTED = "MeetingTrackButtonStatus.NO_GRANTED",
}

export enum MeetingSpeakerButtonStatus {
  DISABLE = "MeetingSpeakerButtonStatus.DISABLE",
  ENABLE_EARPIECE = "MeetingSpeakerButtonStatus.ENABLE_EARPIECE",
  ENABLE_HEADPHONE = "MeetingSpeakerButtonStatus.ENABLE_HEADPHONE",
  ENABLE_SPEAKER = "MeetingSpeakerButtonStatus.ENABLE_SPEAKER",
  NO_GRANTED = "MeetingSpeakerButtonStatus.NO_GRANTED",
}

export enum MeetingMsgUploadType {
  IMAGE = "MeetingMsgUploadType.IMAGE",
}

export enum UiMsgUploadType {
  AUDIO = "UiMsgUploadType.AUDIO",
  FILE = "UiMsgUploadType.FILE",
  IMAGE = "UiMsgUploadType.IMAGE",
  IMAGE_URI = "UiMsgUploadType.IMAGE_URI",
  VIDEO = "UiMsgUploadType.VIDEO",
}

/** The three spaces of the drive, in the order of its page. */
export enum DriveSpaceType {
  PERSONAL_SPACE = "DriveSpaceType.PERSONAL_SPACE",
  SHARE_SPACE = "DriveSpaceType.SHARE_SPACE",
  TRASH = "DriveSpaceType.TRASH",
}
