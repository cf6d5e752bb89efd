/** The holder of the one root state, and the way from an action to its handler. */
import { oncePerTurn } from "~/base/debouncer";
import { logError } from "~/base/log";
import { showOperationError } from "~/base/operation_error";
import { QuietRefusal, Refusal, refusalOf } from "~/base/refusal";
import { type Action, EventBus } from "./event_bus";
import { VamuxContext } from "./records";

type StoreListener = (state: VamuxContext) => void;

let state = new VamuxContext();
let bus = new EventBus();
const listeners = new Set<StoreListener>();
const disposers = new Set<() => void>();

/** Read it again after every wait: it may have changed. */
export function currentState(): VamuxContext {
  return state;
}

/** Listeners hear of it once, at the end of the turn, with the last state set until then. */
export function setState(next: VamuxContext): void {
  if (next === state) return;
  state = next;
  notifyStoreListeners();
}

/** Applies a reducer. One that has nothing to change returns the state it was given. */
export function updateState(reduce: (state: VamuxContext) => VamuxContext): void {
  setState(reduce(state));
}

const notifyStoreListeners = oncePerTurn(() => {
  for (const listener of listeners) attempt("store listener", () => listener(state));
});

/** One that fails must not keep the others from running. */
function attempt(what: string, run: () => void): void {
  try {
    run();
  } catch (error) {
    logError(`${what} failed`, error);
  }
}

/** Returns the function that ends the listening. */
export function listenToStore(listener: StoreListener): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

/** Lets an action happen. When it can't be done, the app shows why. */
export function emit(action: object): void {
  for (const run of bus.run(action)) {
    run.catch((error) => {
      const isForTheMember = error instanceof Refusal && !(error instanceof QuietRefusal);
      if (isForTheMember) showOperationError(error.reason);
      else logError(`${action.constructor.name} failed`, error);
    });
  }
}

/** How an action ended. The reason is in words for the member, where there is something particular. */
export type Outcome<R = void> =
  | { readonly ok: true; readonly value: R; readonly reason?: undefined }
  | { readonly ok: false; readonly value?: undefined; readonly reason?: string };

/** Lets an action happen, for someone who tells the member how it ended. Never throws. */
export async function perform<R>(action: Action<R>): Promise<Outcome<R>> {
  try {
    const runs = bus.run(action);
    if (runs.length === 0) throw new Error("no handler is registered for it");
    const [value] = await Promise.all(runs);
    return { ok: true, value: value as R };
  } catch (error) {
    if (!(error instanceof Refusal)) logError(`${action.constructor.name} failed`, error);
    return { ok: false, reason: refusalOf(error) };
  }
}

export const registerReducer: EventBus["on"] = (type, handler) => bus.on(type, handler);

/** Releases a timer or subscription when the services are renewed. */
export function onStoreReset(dispose: () => void): void {
  disposers.add(dispose);
}

/** Drops all handlers and what they hold; new ones are registered by `register`. */
export function renewStoreServices(register: () => void): void {
  for (const dispose of disposers) attempt("store disposer", dispose);
  disposers.clear();
  bus = new EventBus();
  register();
}
