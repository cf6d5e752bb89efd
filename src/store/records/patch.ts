/**
 * Patches: some fields of a store record, to be merged into what is stored. A field that isn't named
 * keeps its value, `undefined` clears it. A whole record is a patch of all its fields.
 */
import type { Message } from "@bufbuild/protobuf";
import type { ChangesOf } from "~/base/record";
import * as dto from "~/dto";
import type {
  UiChat,
  UiChatGroup,
  UiChatUser,
  UiDepartment,
  UiMsg,
  UiOrg,
  UiUser,
} from "~/store/records";

export type UiChatGroupPatch = ChangesOf<UiChatGroup>;
export type UiChatUserPatch = Omit<ChangesOf<UiChatUser>, "chatId">;
export type UiMsgPatch = Omit<ChangesOf<UiMsg>, "msgId">;
export type UiDepartmentPatch = Omit<ChangesOf<UiDepartment>, "departmentId">;
export type UiOrgPatch = Omit<ChangesOf<UiOrg>, "orgId">;

/** The group is merged field by field. */
export type UiChatPatch = Omit<ChangesOf<UiChat>, "chatId" | "group"> & {
  group?: UiChatGroupPatch;
};

/** The memberships are merged one by one, by chat id. */
export type UiUserPatch = Omit<ChangesOf<UiUser>, "userId" | "byChat"> & {
  byChat?: ReadonlyMap<string, UiChatUserPatch>;
};

/** What a server record leaves out is no news, so it never clears what is stored. */
export function setFields<M extends Message, K extends keyof M>(message: M, ...names: K[]) {
  const fields: Partial<Pick<M, K>> = {};
  for (const name of names) if (dto.isSet(message, name)) fields[name] = message[name];
  return fields;
}

export const UiChatPatch = {
  fromChat(chat: dto.Chat): UiChatPatch {
    const patch: UiChatPatch = setFields(
      chat,
      "chatBase",
      "chatInfo",
      "chatUserBase",
      "chatUserInfo",
      "chatUnread",
      "chatDraft",
    );
    if (dto.isSet(chat, "group")) patch.group = UiChatGroupPatch.fromGroup(chat.group);
    return patch;
  },
};

export const UiChatGroupPatch = {
  fromGroup(group: dto.Chat_Group): UiChatGroupPatch {
    const patch: UiChatGroupPatch = {
      ...setFields(group, "groupNameDefault", "groupMemberCount"),
      groupNameDefaultI18n: group.groupNameDefaultI18n,
    };
    if (dto.isSet(group, "groupLatestAnnouncement")) {
      patch.groupLatestAnnouncementId = group.groupLatestAnnouncement.msgId;
    }
    if (dto.isSet(group, "groupLatestJoinRequest")) {
      patch.groupLatestJoinRequestId = group.groupLatestJoinRequest.msgId;
    }
    return patch;
  },
};

export const UiMsgPatch = {
  fromMsg(msg: dto.Msg): UiMsgPatch {
    return setFields(
      msg,
      "msgBase",
      "msgContent",
      "msgPropReply",
      "msgPropPin",
      "msgPropRead",
      "msgPropReaction",
      "msgPropVote",
    );
  },
};

export const UiUserPatch = {
  fromUser(user: dto.User): UiUserPatch {
    const byChat = user.chatUserList.map(
      (chatUser) => [chatUser.chatId, setFields(chatUser, "chatUserBase")] as const,
    );
    return {
      ...setFields(
        user,
        "userBase",
        "userInfo",
        "friendBase",
        "friendInfo",
        "disallowCollaborationToMe",
        "disallowCollaborationByMe",
        "disallowRtc",
        "disallowDrive",
      ),
      byChat: new Map(byChat),
    };
  },
};

export const UiDepartmentPatch = {
  fromDepartment(department: dto.Department): UiDepartmentPatch {
    return setFields(department, "departmentBase", "departmentInfo", "departmentMemberCount");
  },
};

export const UiOrgPatch = {
  fromOrg(org: dto.Org): UiOrgPatch {
    return setFields(org, "orgBase", "orgInfo");
  },
};
