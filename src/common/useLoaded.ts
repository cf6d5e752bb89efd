import type { Action } from "~/store/event_bus";
import { perform } from "~/store/store";
import type { LoadFailure } from "./paged_loading";
import { type LoadingOptions, useLoading } from "./useLoading";

interface LoadedOptions<Value> extends LoadingOptions {
  /** The action that gets it. Absent while there is nothing to ask for. */
  readonly load: (() => Action<Value>) | undefined;
}

interface Loaded<Value> {
  /** Absent until it is there. */
  readonly value?: Value;
  readonly failure?: LoadFailure;
  readonly reload: () => void;
}

/**
 * What a page gets from the server and can't do without. `inputs` are all that `load` uses.
 *
 * ```tsx
 * const { value: code, failure } = useLoaded({ load: () => new GroupCodeAction({ chatId }) }, [chatId]);
 * if (!code) return <AwaitedView failure={failure} />;
 * ```
 */
export function useLoaded<Value>(
  { load, ...options }: LoadedOptions<Value>,
  inputs: readonly unknown[],
): Loaded<Value> {
  const get = async (wanted: () => Action<Value>) => {
    const outcome = await perform(wanted());
    if (!outcome.ok) return outcome;
    return { ok: true, value: { items: [outcome.value], hasMore: false } } as const;
  };
  const { items, failure, reload } = useLoading(
    load && (() => get(load)),
    () => "",
    options,
    inputs,
  );
  return { value: items?.[0], failure, reload };
}
