import { Map as ImmutableMap } from "immutable";
import { AppInfo, ConnectionState } from "~/api/context";
import { optional, record } from "~/base/record";
import * as dto from "~/dto";
import { VamuxContextUiMeetingPage } from "./call";
import type { UiChat } from "./chat";
import type { UiDepartment, UiOrg, UiUser } from "./directory";
import { VamuxContextDownloadManager, VamuxContextDrive } from "./drive";
import { UiChatListSnapshot, VamuxContextUiMessagePage } from "./message_page";
import type { UiMsg } from "./msg";
import { UiProfile } from "./profile";
import { VamuxContextUiGlobal } from "./ui_global";

export class VamuxContextChat extends record("VamuxContextChat", {
  byId: ImmutableMap<string, UiChat>(),
  /** Running totals over the stored chats, kept by every change of a chat. */
  totalUnread: dto.emptyOf(dto.ChatTotalUnreadSchema),
  listSnapshot: new UiChatListSnapshot(),
  /** Running unread total of each custom chat group. */
  chatCustomGroupTotalUnread: ImmutableMap<string, bigint>(),
  chatCustomGroupInfo: dto.emptyOf(dto.ChatCustomGroupInfoSchema),
}) {}

export class VamuxContextUser extends record("VamuxContextUser", {
  byId: ImmutableMap<string, UiUser>(),
  statusDefaultList: [] as readonly dto.UserSetting_UserStatusItem[],
  /** My devices that are online. */
  onlineDeviceList: [] as readonly dto.UserDevice[],
  /** Raised when one of my logins ends, so that lists of devices load again. */
  onlineDeviceRefreshId: 0n,
}) {}

export class VamuxContextDepartment extends record("VamuxContextDepartment", {
  byId: ImmutableMap<string, UiDepartment>(),
}) {}

export class VamuxContextOrg extends record("VamuxContextOrg", {
  byId: ImmutableMap<string, UiOrg>(),
}) {}

export class VamuxContextMsg extends record("VamuxContextMsg", {
  byId: ImmutableMap<string, UiMsg>(),
  /** Mine that the server hasn't confirmed; among them may be some that I have deleted. */
  unsentIds: [] as readonly string[],
  /** How far my own message stream has been received. */
  maxUserSeqId: optional<bigint>(),
}) {}

export class VamuxContextEmoji extends record("VamuxContextEmoji", {
  byId: ImmutableMap<string, dto.Emoji>(),
  byName: ImmutableMap<string, dto.Emoji>(),
  initIdList: [] as readonly string[],
}) {}

export class VamuxContextSticker extends record("VamuxContextSticker", {
  byId: ImmutableMap<string, dto.Sticker>(),
}) {}

export class VamuxContextRtc extends record("VamuxContextRtc", {
  roomById: ImmutableMap<string, dto.RtcRoom>(),
  /** Raised when a room changes, so that the call history loads again. */
  rtcHistoryRefreshId: 0n,
}) {}

/**
 * The root state: everything that views read. A change makes a new root that shares all slices it
 * didn't touch, so the identity of a slice tells whether anything in it changed.
 */
export class VamuxContext extends record("VamuxContext", {
  appInfo: new AppInfo(),
  profile: new UiProfile(),
  deviceInfo: dto.emptyOf(dto.DeviceInfoSchema),
  clientInfo: dto.emptyOf(dto.ClientInfoSchema),
  connectionState: ConnectionState.Connecting,
  chat: new VamuxContextChat(),
  user: new VamuxContextUser(),
  department: new VamuxContextDepartment(),
  org: new VamuxContextOrg(),
  msg: new VamuxContextMsg(),
  emoji: new VamuxContextEmoji(),
  sticker: new VamuxContextSticker(),
  rtc: new VamuxContextRtc(),
  drive: new VamuxContextDrive(),
  downloadManager: new VamuxContextDownloadManager(),
  uiGlobal: new VamuxContextUiGlobal(),
  uiMessagePage: new VamuxContextUiMessagePage(),
  uiMeetingPage: new VamuxContextUiMeetingPage(),
}) {}
