/** View models that follow the state. Each is computed only when something it read has changed. */
import { logError } from "~/base/log";
import { sameValue } from "~/base/value";
import { VamuxContext } from "./records";
import { currentState, listenToStore } from "./store";

type RootField = keyof VamuxContext;

const rootFields = Object.keys(new VamuxContext()) as RootField[];

/** Looks like the root state and remembers which of its fields are read. */
class RootReader {
  readonly fieldsRead = new Set<RootField>();
  constructor(private readonly root: VamuxContext) {}

  static {
    for (const field of rootFields) {
      Object.defineProperty(RootReader.prototype, field, {
        get(this: RootReader) {
          this.fieldsRead.add(field);
          return this.root[field];
        },
      });
    }
  }
}

/** One view's look at the state. */
export class Selection<V> {
  private root: VamuxContext | undefined;
  private fieldsRead: readonly RootField[] = [];
  private value: V | undefined;

  constructor(private readonly select: (state: VamuxContext) => V) {}

  /**
   * The view model of the current state; the very same object as before while it is equal by value.
   * `undefined` when computing it failed, so that the view can show what it has without data.
   */
  read(): V | undefined {
    const root = currentState();
    const before = this.root;
    if (root === before) return this.value;
    this.root = root;
    if (before && this.fieldsRead.every((field) => root[field] === before[field]))
      return this.value;

    const reader = new RootReader(root);
    let next: V | undefined;
    try {
      next = this.select(reader as unknown as VamuxContext);
    } catch (error) {
      logError("selector failed", error);
    }
    this.fieldsRead = [...reader.fieldsRead];
    if (!sameValue(next, this.value)) this.value = next;
    return this.value;
  }
}

interface Subscriber {
  readonly selection: Selection<unknown>;
  lastValue: unknown;
  readonly rebuild: () => void;
}

const subscribers = new Set<Subscriber>();

listenToStore(() => {
  for (const subscriber of subscribers) {
    const value = subscriber.selection.read();
    if (value === subscriber.lastValue) continue;
    subscriber.lastValue = value;
    subscriber.rebuild();
  }
});

/** Calls `rebuild` after each change of the view model, until the returned function is called. */
export function subscribe(selection: Selection<unknown>, rebuild: () => void): () => void {
  const subscriber = { selection, lastValue: selection.read(), rebuild };
  subscribers.add(subscriber);
  return () => subscribers.delete(subscriber);
}
