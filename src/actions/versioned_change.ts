import { ApiError, outdatedCode } from "~/api";
import { oneByOne } from "~/base/ordered";
import { Refusal } from "~/base/refusal";

/** Two at a time would be on top of the same version, and the server would refuse one. */
const queues = new Map<string, ReturnType<typeof oneByOne>>();

/**
 * Changes a record of which the server keeps versions; `record` names it. When it has changed elsewhere
 * meanwhile, it is loaded and the change made once more on top of that. `change` must read the record
 * anew each time, and may find there what it has just made: browsers repeat what had no answer.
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

/** A list within such a record, with one item changed. Fails when another phone of mine has deleted it. */
export function itemChanged<Item>(
  items: readonly Item[],
  isMeant: (item: Item) => boolean,
  change: (item: Item) => Item,
): readonly Item[] {
  if (!items.some(isMeant)) throw new Refusal();
  return items.map((item) => (isMeant(item) ? change(item) : item));
}
