import { throwingApiClient } from "~/api";
import { Refusal } from "~/base/refusal";
import type * as dto from "~/dto";
import { entityCache } from "~/store/entity_cache";
import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";

/** Gets all that someone's card shows: also their place in the chat from which it was opened. */
export class UserCardLoadAction extends action<{ userId: string; chatId?: string }, dto.User>() {}

export function userCardReducersRegister() {
  registerReducer(UserCardLoadAction, async ({ userId, chatId }) => {
    const chatIds = chatId ? [chatId] : [];
    void entityCache.fetchChats(chatIds, { fullInfo: true });
    const user = await userLoad(userId, chatIds);
    await entityCache.fetchOrgs([user.userBase.orgId]);
    return user;
  });
}

/** Gets someone's whole record, and fails when it can't be had now. */
export async function userLoad(userId: string, chatIdList: string[] = []): Promise<dto.User> {
  const request = { itemList: [{ userId, chatIdList }], fullInfo: true };
  const { userList } = await throwingApiClient.userGet(request);
  entityCache.putUsers(userList);
  const [user] = userList;
  if (!user) throw new Refusal();
  return user;
}
