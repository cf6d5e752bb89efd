import { ApiError, outdatedCode } from "~/api";
import { oneByOne } from "~/base/ordered";

/** Two at a time would be on top of the same version, and the server would refuse one. */
const inTurn = oneByOne();

/**
 * Changes a record of which the server keeps versions. When it has changed elsewhere meanwhile, it is
 * loaded and the change made once more on top of that. `change` must read the record anew each time.
 */
export function versionedChange<T>(
  change: () => Promise<T>,
  reload: () => Promise<unknown>,
): Promise<T> {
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
