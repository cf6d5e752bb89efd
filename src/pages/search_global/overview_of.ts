import type { LoadFailure, PagedLoader } from "~/common/paged_loading";

type Kind = Pick<PagedLoader<unknown>, "items" | "isLoading" | "isTriedAgain" | "failure">;

type Overview =
  | { readonly shows: "kinds"; readonly count: number; readonly isMoreAwaited: boolean }
  | { readonly shows: "nothing" }
  | { readonly shows: "wait"; readonly failure?: LoadFailure };

/**
 * What stands in the overview while some kinds are still looked for: the first few, up to the one that
 * has yet to come. So nothing comes in above what a finger may be about to touch. A kind that failed has
 * its place already, and keeps it while it is looked for once more.
 */
export function overviewOf(kinds: readonly Kind[]): Overview {
  const awaited = kinds.findIndex(({ isLoading, isTriedAgain }) => isLoading && !isTriedAgain);
  const count = awaited < 0 ? kinds.length : awaited;
  if (kinds.slice(0, count).some(({ items }) => items?.length)) {
    return { shows: "kinds", count, isMoreAwaited: awaited >= 0 };
  }
  if (kinds.some(({ isLoading }) => isLoading)) return { shows: "wait" };
  const failures = kinds.flatMap(({ failure }) => failure ?? []);
  const [first] = failures;
  if (!first) return { shows: "nothing" };
  const retry = () => {
    for (const failure of failures) failure.retry();
  };
  return { shows: "wait", failure: { reason: first.reason, retry } };
}
