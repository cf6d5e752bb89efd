import { logError } from "~/base/log";

/**
 * Base of all actions: what a view or the server wants to happen, as a frozen record.
 *
 * ```ts
 * export class MsgReadAction extends action<{ chatId: string; msgIds: readonly string[] }>() {}
 * ```
 */
export function action<F extends object = object>() {
  return class {
    constructor(fields?: F) {
      Object.assign(this, fields);
      Object.freeze(this);
    }
  } as object extends F ? new (fields?: F) => Readonly<F> : new (fields: F) => Readonly<F>;
}

// biome-ignore lint/suspicious/noExplicitAny: constructors of all actions, whatever their fields
type ActionClass<A> = new (...args: any[]) => A;
type Handler = (action: object) => void | Promise<void>;

/** Calls the handlers of an action's own class, in the order in which they registered. */
export class EventBus {
  private readonly handlers = new Map<unknown, Handler[]>();

  on<A extends object>(type: ActionClass<A>, handler: (action: A) => void | Promise<void>): void {
    const handlers = this.handlers.get(type) ?? [];
    handlers.push(handler as Handler);
    this.handlers.set(type, handlers);
  }

  /** Returns after each handler has run up to its first wait. What fails later is logged. */
  emit(action: object): void {
    for (const handler of this.handlers.get(action.constructor) ?? []) {
      handler(action)?.catch((error) => logError(`${action.constructor.name} failed`, error));
    }
  }
}
