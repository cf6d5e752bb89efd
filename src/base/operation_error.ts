import { translate } from "./text";
import { showErrorToast } from "./toast";

/** Tells of a failure that whoever asked for the operation doesn't tell of. */
export function showOperationError(reason?: string): void {
  showErrorToast(reason ?? translate("common.operation_error", "操作失败"));
}
