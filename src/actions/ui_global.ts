/** What the whole app shows. */

import { action } from "~/store/event_bus";
import type { UiCurrentTab } from "~/store/records/tabs";
import { registerReducer, updateState } from "~/store/store";

export class UiCurrentTabSetAction extends action<{ currentTab: UiCurrentTab }>() {}

export class UiBackgroundModeSetAction extends action<{ backgroundMode: boolean }>() {}

/**
 * Both reducers start from the state that `updateState` hands them and replace a single field of
 * `uiGlobal`: setting the tab leaves the background flag as it was, and the other way round.
 */
export function uiGlobalReducersRegister() {
  registerReducer(UiCurrentTabSetAction, ({ currentTab }) =>
    updateState((state) => state.with({ uiGlobal: state.uiGlobal.with({ currentTab }) })),
  );
  registerReducer(UiBackgroundModeSetAction, ({ backgroundMode }) =>
    updateState((state) => state.with({ uiGlobal: state.uiGlobal.with({ backgroundMode }) })),
  );
}
