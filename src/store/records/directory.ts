import type { Map as ImmutableMap } from "immutable";
import { optional, record } from "~/base/record";
import type * as dto from "~/dto";

/** Someone's membership in one chat. */
export class UiChatUser extends record("UiChatUser", {
  chatId: "",
  chatUserBase: optional<dto.ChatUserBase>(),
  /** Until the group tells that they are back. */
  hasLeft: false,
}) {}

export class UiUser extends record("UiUser", {
  userId: "",
  userBase: optional<dto.UserBase>(),
  /** The server was asked for them and gave nobody, so there is nothing to wait for. */
  isMissing: false,
  userInfo: optional<dto.UserInfo>(),
  /** My remark and star for this user. */
  friendBase: optional<dto.FriendBase>(),
  friendInfo: optional<dto.FriendInfo>(),
  disallowCollaborationToMe: optional<boolean>(),
  disallowCollaborationByMe: optional<boolean>(),
  disallowRtc: optional<boolean>(),
  disallowDrive: optional<boolean>(),
  /** Memberships by chat id. */
  byChat: optional<ImmutableMap<string, UiChatUser>>(),
  privateChatId: optional<string>(),
}) {}

export class UiDepartment extends record("UiDepartment", {
  departmentId: "",
  departmentBase: optional<dto.DepartmentBase>(),
  /** The server was asked for it and gave none. */
  isMissing: false,
  departmentInfo: optional<dto.DepartmentInfo>(),
  departmentMemberCount: optional<bigint>(),
}) {}

export class UiOrg extends record("UiOrg", {
  orgId: "",
  orgBase: optional<dto.OrgBase>(),
  orgInfo: optional<dto.OrgInfo>(),
}) {}
