/*
 * Reads the group first and lays the changes over what it holds. The update thus carries all other
 * settings unchanged, along with the versions just read, which the server compares with its own.
 */
import * as dto from "~/dto";
import type { ActingMember } from "../acting_member";

interface Changes {
  readonly base?: Partial<dto.ChatBase_GroupBase>;
  readonly info?: Partial<dto.ChatInfo_GroupInfo>;
}

/** Changes some settings of a group, whatever version they are at. */
export async function changeGroup(
  manager: ActingMember,
  chatId: string,
  { base = {}, info = {} }: Changes,
): Promise<void> {
  const { chatList } = await manager.chatGet({ itemList: [{ chatId }] });
  const { chatBase, chatInfo } = chatList[0] ?? dto.emptyOf(dto.ChatSchema);
  await manager.chatUpdate({
    chatId,
    chatBase: dto.change(chatBase, { groupBase: dto.change(chatBase.groupBase, base) }),
    chatInfo: dto.change(chatInfo, { groupInfo: dto.change(chatInfo.groupInfo, info) }),
  });
}
