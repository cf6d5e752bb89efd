/** Who may write to me and work with me, and who may not. */
import * as dto from "~/dto";
import { entityCache } from "~/store/entity_cache";
import { action } from "~/store/event_bus";
import { currentState, registerReducer } from "~/store/store";
import { ownRecordsChange } from "./user";

export type RangeName = "collaborationRange" | "disallowCollaborationRange";

/** What isn't named stays as it is, such as the people chosen for a range that doesn't hold now. */
export class CollaborationRangeUpdateAction extends action<{
  name: RangeName;
  changes: Partial<Omit<dto.UserSelectRange, "$typeName">>;
}>() {}

export function collaborationRangeReducersRegister() {
  registerReducer(CollaborationRangeUpdateAction, async ({ name, changes }) => {
    await ownRecordsChange(({ userSetting }) => ({
      userSetting: dto.change(userSetting, { [name]: dto.change(userSetting[name], changes) }),
    }));
    // The open chat tells whether the other one may write there.
    const { currentChatId } = currentState().uiMessagePage;
    if (currentChatId) void entityCache.fetchChats([currentChatId], { fullInfo: true });
  });
}
