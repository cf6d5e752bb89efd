declare const result: unique symbol;

/** What a view or the server wants to happen. `R` is what performing it gives. */
export interface Action<R = void> {
  readonly [result]?: R;
}

/**
 * Base of all actions, frozen records of one class for each wish.
 *
 * ```ts
 * export class MsgReadAction extends action<{ chatId: string; msgIds: readonly string[] }>() {}
 * ```
 */
export function action<F extends object = object, R = void>() {
  return class {
    constructor(fields?: F) {
      Object.assign(this, fields);
      Object.freeze(this);
    }
  } as object extends F
    ? new (
        fields?: F,
      ) => Readonly<F> & Action<R>
    : new (
        fields: F,
      ) => Readonly<F> & Action<R>;
}

// biome-ignore lint/suspicious/noExplicitAny: constructors of all actions, whatever their fields
type ActionClass<A> = new (...args: any[]) => A;
type ResultOf<A> = A extends Action<infer R> ? R : never;
type Handler = (action: object) => unknown;

/** Calls the handlers of an action's own class, in the order in which they registered. */
export class EventBus {
  private readonly handlers = new Map<unknown, Handler[]>();

  on<A extends Action<unknown>>(
    type: ActionClass<A>,
    handler: (action: A) => ResultOf<A> | Promise<ResultOf<A>>,
  ): void {
    const handlers = this.handlers.get(type) ?? [];
    handlers.push(handler as Handler);
    this.handlers.set(type, handlers);
  }

  /** Returns after each handler has run up to its first wait, with what each will give. */
  run(action: object): readonly Promise<unknown>[] {
    const handlers = this.handlers.get(action.constructor) ?? [];
    return handlers.map(async (handler) => handler(action));
  }
}
