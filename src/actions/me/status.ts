/** What I say I am doing. */

import * as dto from "~/dto";
import { action } from "~/store/event_bus";
import {
  newStatusId,
  type StatusChoice,
  type StatusEnd,
  statusDelete,
  statusSave,
  statusSet,
} from "~/store/me/status";
import { currentState, registerReducer } from "~/store/store";
import { ownRecordsChange } from "./user";

/** Shows a status to everybody until its end; without one it is over. */
export class StatusSetAction extends action<{ choice: StatusChoice; end?: StatusEnd }>() {}

/** Keeps a status to choose from. One without an id is new. */
export class StatusSaveAction extends action<{ choice: StatusChoice }>() {}

export class StatusDeleteAction extends action<{ statusId: string }>() {}

export function statusReducersRegister() {
  registerReducer(StatusSetAction, ({ choice, end }) =>
    ownRecordsChange((mine) => statusSet(mine, choice, end)),
  );

  registerReducer(StatusSaveAction, ({ choice }) => {
    const statusId = choice.item.statusId || newStatusId(currentState());
    const item = dto.change(choice.item, { statusId });
    return ownRecordsChange((mine) => statusSave(mine, { ...choice, item }));
  });

  registerReducer(StatusDeleteAction, ({ statusId }) =>
    ownRecordsChange((mine) => statusDelete(mine, statusId)),
  );
}
