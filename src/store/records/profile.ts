import { optional, record } from "~/base/record";
import * as dto from "~/dto";
import { AuthStatus } from "./enums";

/** The signed-in member and what they may do. */
export class UiProfile extends record("UiProfile", {
  userId: "",
  authStatus: AuthStatus.success,
  userAuthInfo: dto.emptyOf(dto.UserAuthInfoSchema),
  offlinePushPlatform: "",
  offlinePushDeviceToken: "",
  userSetting: optional<dto.UserSetting>(),
  userSecret: optional<dto.UserSecret>(),
  isAdmin: false,
  /** The login record of this device. */
  userDevice: optional<dto.UserDevice>(),
  disallowSetCollaborationRange: false,
  disallowRtc: false,
  disallowDrive: false,
  disallowViewDepartmentTree: false,
  disallowSearchUserName: false,
  disallowDisableAppWatermark: true,
  userStickerInfo: optional<dto.UserStickerInfo>(),
  userEmojiInfo: optional<dto.UserEmojiInfo>(),
}) {}

/** What a member can change about themselves: what all see, and what only they do. */
export interface OwnRecords {
  readonly userBase: dto.UserBase;
  readonly userSetting: dto.UserSetting;
}
