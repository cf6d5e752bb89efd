import type { VamuxContext } from "./records";
import { Selection, subscribe } from "./selection";
import { onStoreReset } from "./store";

// biome-ignore lint/suspicious/noConfusingVoidType: an effect that has nothing to end returns nothing
type Effect<V> = (value: V | undefined) => (() => void) | void;

/**
 * Runs `effect` with a view model of the state, now and after each change of it, until the returned
 * function is called. What `effect` returns ends the run before: a timer, a subscription.
 */
export function storeEffect<V>(
  select: (state: VamuxContext) => V,
  effect: Effect<NoInfer<V>>,
): () => void {
  const selection = new Selection(select);
  let end = effect(selection.read());
  const stop = subscribe(selection, () => {
    end?.();
    end = effect(selection.read());
  });
  return () => {
    stop();
    end?.();
  };
}

/** Such an effect for as long as a session lasts. */
export function sessionEffect<V>(
  select: (state: VamuxContext) => V,
  effect: Effect<NoInfer<V>>,
): void {
  onStoreReset(storeEffect(select, effect));
}
