import type { ListPage } from "~/base/list_page";
import type { Action } from "~/store/event_bus";
import { perform } from "~/store/store";
import type { PagedLoader } from "./paged_loading";
import { type LoadingOptions, useLoading } from "./useLoading";

interface PagedLoaderOptions<Item> extends LoadingOptions {
  /** The action that gets the page after `skip` rows. Absent while there is nothing to ask for. */
  readonly load: ((skip: bigint, limit: bigint) => Action<ListPage<Item>>) | undefined;
  readonly keyOf: (item: Item) => string;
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
  { load, keyOf, ...options }: PagedLoaderOptions<Item>,
  inputs: readonly unknown[],
): PagedLoader<Item> {
  return useLoading(load && ((skip, limit) => perform(load(skip, limit))), keyOf, options, inputs);
}
