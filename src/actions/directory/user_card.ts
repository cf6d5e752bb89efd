import { Refusal } from "~/base/refusal";
import { entityCache } from "~/store/entity_cache";
import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";

/** Gets all that someone's card shows: also their place in the chat from which it was opened. */
export class UserCardLoadAction extends action<{ userId: string; chatId?: string }>() {}

export function userCardReducersRegister() {
  registerReducer(UserCardLoadAction, async ({ userId, chatId }) => {
    const chatIds = chatId ? [chatId] : [];
    const chatIdsByUser = new Map([[userId, chatIds]]);
    const [users] = await Promise.all([
      entityCache.fetchUsers([userId], { fullInfo: true, chatIdsByUser }),
      entityCache.fetchChats(chatIds, { fullInfo: true }),
    ]);
    const [user] = users ?? [];
    if (!user?.userBase || !user.userInfo) throw new Refusal();
    await entityCache.fetchOrgs([user.userBase.orgId]);
  });
}
