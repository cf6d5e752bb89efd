import { translate } from "~/base/text";
import type * as dto from "~/dto";
import {
  chatAvatar,
  chatDisplayName,
  departmentDisplayName,
  userBaseLocalizedName,
  userDisplayName,
} from "~/store/entries/display_name";
import { getChat, getDepartment, getUser, getUserDepartment } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import type { ChatSelectorItem } from "./chat_select";

interface ItemFacts {
  readonly name: string;
  readonly avatar?: dto.FileImage;
  /** Of a user, with all above it. */
  readonly departmentName?: string;
  readonly memberCount?: bigint;
}

/**
 * What shows of someone or something to choose. People go by their own names, and only among the members of a
 * chat by what I call them there.
 */
export function itemFacts(
  state: VamuxContext,
  { type, id }: ChatSelectorItem,
  inChat?: string,
): ItemFacts {
  switch (type) {
    case "USER": {
      const user = getUser(state, id);
      const { departmentBase } = getUserDepartment(state, user) ?? {};
      return {
        name: inChat
          ? userDisplayName(user, getChat(state, inChat))
          : userBaseLocalizedName(user?.userBase),
        avatar: user?.userBase?.userAvatar,
        departmentName: departmentDisplayName(departmentBase, { full: true }),
      };
    }
    case "GROUP": {
      const chat = getChat(state, id);
      return {
        name: chatDisplayName(state, chat) || translate("common.default_group_view_name", "群聊"),
        avatar: chatAvatar(state, chat),
        memberCount: chat?.group?.groupMemberCount,
      };
    }
    case "DEPARTMENT": {
      const department = getDepartment(state, id);
      return {
        name: departmentDisplayName(department?.departmentBase),
        memberCount: department?.departmentMemberCount,
      };
    }
    case "MENTION_ALL_USER":
      return { name: translate("common.mention_all_members", "所有人") };
  }
}
