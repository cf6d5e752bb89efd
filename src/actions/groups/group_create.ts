import { throwingApiClient } from "~/api";
import { Refusal } from "~/base/refusal";
import * as dto from "~/dto";
import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";
import { imageUpload } from "~/transfer";

/** Makes a group of people, of the members of other groups and of departments. Gives its chat id. */
export class GroupCreateAction extends action<
  {
    /** Its picture, without which there is no group. */
    avatar: File;
    userIdList: readonly string[];
    chatIdList: readonly string[];
    departmentIdList: readonly string[];
  },
  string
>() {}

export function groupCreateReducersRegister() {
  registerReducer(GroupCreateAction, async (group) => {
    const groupAvatar = await imageUpload(group.avatar);
    if (!groupAvatar) throw new Refusal();
    const { chatId } = await throwingApiClient.groupCreate({
      chatType: dto.ChatType.GROUP,
      groupAvatar,
      userIdList: [...group.userIdList],
      chatIdList: [...group.chatIdList],
      departmentIdList: [...group.departmentIdList],
    });
    return chatId;
  });
}
