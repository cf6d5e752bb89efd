import { useCallback, useMemo, useSyncExternalStore } from "react";
import type { VamuxContext } from "~/store/records";
import { Selection, subscribe } from "~/store/selection";
import { useLanguageTag } from "./useTranslation";

/**
 * What a view shows of the state. The view is drawn again only when the result differs by value, so
 * select just what is drawn. `inputs` lists what the selector uses beside the state; the result is
 * `undefined` when it fails.
 */
export function useStoreSelector<V>(
  select: (state: VamuxContext) => V,
  inputs: readonly unknown[] = [],
): V | undefined {
  const languageTag = useLanguageTag(); // people, groups and departments have names in each language
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller lists what the selector uses
  const selection = useMemo(() => new Selection(select), [...inputs, languageTag]);
  const listen = useCallback((rebuild: () => void) => subscribe(selection, rebuild), [selection]);
  return useSyncExternalStore(listen, () => selection.read());
}
