import { useEffect, useLayoutEffect, useReducer, useRef, useState } from "react";
import type { ListPage } from "~/base/list_page";
import type { Action } from "~/store/event_bus";
import { perform } from "~/store/store";
import { type PagedLoader, PagedLoading } from "./paged_loading";

interface PagedLoaderOptions<Item> {
  /** The action that gets the page after `skip` rows. Absent while there is nothing to ask for. */
  readonly load: ((skip: bigint) => Action<ListPage<Item>>) | undefined;
  readonly keyOf: (item: Item) => string;
  /**
   * For inputs that are typed: asks once they stay the same for so long, and what was found before
   * stays until the answer comes.
   */
  readonly typingPauseMs?: number;
  /** Each time this changes the list is loaded again behind what shows. */
  readonly refreshOn?: unknown;
}

/**
 * A list that the server gives page by page. `PagedList` shows it and asks for more in time.
 *
 * ```ts
 * const members = usePagedLoader(
 *   {
 *     load: (skip) => new GroupMemberSearchAction({ chatId, search, skip }),
 *     keyOf: ({ user }) => user.userId,
 *     typingPauseMs: 300,
 *   },
 *   [chatId, search],
 * );
 * ```
 *
 * `inputs` say which list it is, so they are all that `load` uses: others begin another list.
 */
export function usePagedLoader<Item>(
  { load, keyOf, typingPauseMs, refreshOn }: PagedLoaderOptions<Item>,
  inputs: readonly unknown[],
): PagedLoader<Item> {
  const [, draw] = useReducer((count: number) => count + 1, 0);
  const [loading] = useState(() => new PagedLoading(keyOf, draw));
  const isOpen = useRef(false);

  // Before anything is painted, or the rows of the last list would stand under the name of this one.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller lists what `load` uses
  useLayoutEffect(() => {
    const performed = load && ((skip: bigint) => perform(load(skip)));
    loading.begin(performed, isOpen.current ? typingPauseMs : undefined);
    isOpen.current = true;
  }, [loading, ...inputs]);

  const lastRefresh = useRef(refreshOn);
  useEffect(() => {
    if (refreshOn !== lastRefresh.current) loading.state.reload();
    lastRefresh.current = refreshOn;
  }, [loading, refreshOn]);

  useEffect(
    () => () => {
      loading.end();
      isOpen.current = false;
    },
    [loading],
  );
  return loading.state;
}
