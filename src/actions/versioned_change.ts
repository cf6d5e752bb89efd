import { ApiError, outdatedCode } from "~/api";
import { oneByOne } from "~/base/ordered";

/** Two at a time would be on top of the same version, and the server would refuse one. */
const queues = new Map<string, ReturnType<typeof oneByOne>>();

/**
 * Changes a record of which the server keeps versions; `record` names it. When it has changed elsewhere
 * meanwhile, it is loaded and the change made once more on top of that. `change` must read the record
 * anew each time.
 */
export function versionedChange<T>(
  record: string,
  change: () => Promise<T>,
  reload: () => Promise<unknown>,
): Promise<T> {
  const inTurn = queues.get(record) ?? oneByOne();
  queues.set(record, inTurn);
  return inTurn(async () => {
    try {
      return await change();
    } catch (error) {
      if (!(error instanceof ApiError) || error.code !== outdatedCode) throw error;
      await reload();
      return change();
    }
  });
}
