import type { VamuxContext } from "./records";
import { Selection, subscribe } from "./selection";
import { onStoreReset } from "./store";

/**
 * Runs `effect` with a view model of the state, now and after each change of it, until the session
 * ends. What it returns ends the run before: a timer, a subscription.
 */
export function storeEffect<V>(
  select: (state: VamuxContext) => V,
  effect: (value: V | undefined) => (() => void) | undefined,
): void {
  const selection = new Selection(select);
  let end = effect(selection.read());
  const stop = subscribe(selection, () => {
    end?.();
    end = effect(selection.read());
  });
  onStoreReset(() => {
    stop();
    end?.();
  });
}
