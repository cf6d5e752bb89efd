import { useEffect, useLayoutEffect, useReducer, useRef, useState } from "react";
import { type PagedLoader, PagedLoading, type PageLoad } from "./paged_loading";

export interface LoadingOptions {
  /**
   * For inputs that are typed: asks once they stay the same for so long, and what was found before
   * stays until the answer comes.
   */
  readonly typingPauseMs?: number;
  /** What was found before goes with the first letter instead. */
  readonly clearsAtOnce?: boolean;
  /** Each time this changes the same is loaded again, behind what shows. */
  readonly refreshOn?: unknown;
}

/** What `usePagedLoader` and `useLoaded` have in common: loading that goes with a view and its inputs. */
export function useLoading<Item>(
  load: PageLoad<Item> | undefined,
  keyOf: (item: Item) => string,
  { typingPauseMs, clearsAtOnce, refreshOn }: LoadingOptions,
  inputs: readonly unknown[],
): PagedLoader<Item> {
  const [, draw] = useReducer((count: number) => count + 1, 0);
  const [loading] = useState(() => new PagedLoading(keyOf, draw));
  const isOpen = useRef(false);

  // Before anything is painted, or the rows of the last list would stand under the name of this one.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller lists what `load` uses
  useLayoutEffect(() => {
    loading.begin(load, isOpen.current ? typingPauseMs : undefined, clearsAtOnce);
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
