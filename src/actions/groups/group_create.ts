import { madeOnce } from "~/actions/made_once";
import { recentMsgs } from "~/actions/session/recent_msgs";
import { throwingApiClient } from "~/api";
import { Refusal } from "~/base/refusal";
import * as dto from "~/dto";
import { getChat } from "~/store/entries/lookup";
import { action } from "~/store/event_bus";
import { currentState, registerReducer } from "~/store/store";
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
  registerReducer(GroupCreateAction, async ({ avatar, ...people }) => {
    const groupAvatar = await imageUpload(avatar);
    if (!groupAvatar) throw new Refusal();
    const { userIdList, chatIdList, departmentIdList } = people;
    const invited = idsText(userIdList, chatIdList, departmentIdList);
    return madeOnce(
      `group of ${invited}`,
      async () => {
        const { chatId } = await throwingApiClient.groupCreate({
          chatType: dto.ChatType.GROUP,
          groupAvatar,
          userIdList: [...userIdList],
          chatIdList: [...chatIdList],
          departmentIdList: [...departmentIdList],
        });
        return chatId;
      },
      (sinceMs) => groupFind(invited, sinceMs),
    );
  });
}

/** The same for the same ones, in whichever order they were chosen. */
const idsText = (...lists: readonly (readonly string[])[]) =>
  JSON.stringify(lists.map((ids) => [...ids].sort()));

/** A group of just these that I have made and am still in, by what my inbox tells. */
async function groupFind(invited: string, sinceMs: number): Promise<string | undefined> {
  const msgs = await recentMsgs(dto.UserInboxTag.ALL, sinceMs);
  const { profile } = currentState();
  const madeIds = msgs.flatMap((msg) => {
    const body = dto.msgBodyOf(msg);
    const isMine = body?.case === "groupCreateNotify" && body.value.operatorId === profile.userId;
    return isMine ? msg.msgBase.chatId : [];
  });
  return madeIds.find(
    (chatId) =>
      getChat(currentState(), chatId)?.group?.isRemoved === undefined &&
      msgs.some((msg) => msg.msgBase.chatId === chatId && joinedText(msg) === invited),
  );
}

function joinedText(msg: dto.Msg): string | undefined {
  const body = dto.msgBodyOf(msg);
  if (body?.case !== "groupMemberJoin") return undefined;
  const { userIdList, chatList, departmentList } = body.value;
  return idsText(
    userIdList,
    chatList.map(({ chatId }) => chatId),
    departmentList.map(({ departmentId }) => departmentId),
  );
}
