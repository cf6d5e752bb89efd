import { List } from "immutable";
import { optional, record } from "~/base/record";
import type {
  UiCurrentRtcRoom,
  UiRtcRoomCallingModal,
  UiRtcRoomCreateModal,
  UiRtcRoomInvitation,
  UiRtcRoomWish,
} from "./call";
import type { SettingsChanges } from "./settings";
import { UiCurrentTab } from "./tabs";

/** What outlives single pages. */
export class VamuxContextUiGlobal extends record("VamuxContextUiGlobal", {
  currentTab: UiCurrentTab.MESSAGE,
  backgroundMode: false,
  /** The member's settings that belong to this device. */
  deviceSettings: {} as SettingsChanges,
  currentRtcRoom: optional<UiCurrentRtcRoom>(),
  /** Not answered yet, oldest first. */
  rtcRoomInvitationList: List<UiRtcRoomInvitation>(),
  rtcRoomCreateModal: optional<UiRtcRoomCreateModal>(),
  rtcRoomCallingModal: optional<UiRtcRoomCallingModal>(),
  rtcRoomWish: optional<UiRtcRoomWish>(),
}) {}
