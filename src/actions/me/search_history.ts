/*
 * Passes the member's search history to and from the server, and keeps none of it in the store.
 * Adding and clearing return nothing, so a view has to get the list again to see the change.
 */
import { throwingApiClient } from "~/api";
import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";

const MOST_SHOWN = 15;

/** What I looked for, the latest first. It goes with me to other devices. */
export class SearchHistoryGetAction extends action<object, readonly string[]>() {}
export class SearchHistoryAddAction extends action<{ search: string }>() {}
export class SearchHistoryClearAction extends action() {}

export function searchHistoryReducersRegister() {
  registerReducer(SearchHistoryGetAction, async () => {
    const { userHistoryInfo } = await throwingApiClient.userHistoryInfoGet({});
    // Of 20 entries the first 15 are returned; a shorter list comes back whole.
    return userHistoryInfo.searchList.slice(0, MOST_SHOWN);
  });
  registerReducer(SearchHistoryAddAction, async ({ search }) => {
    await throwingApiClient.userSearchHistoryAdd({ search });
  });
  registerReducer(SearchHistoryClearAction, async () => {
    await throwingApiClient.userSearchHistoryClear({});
  });
}
