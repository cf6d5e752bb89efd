/**
 * Records: immutable values, mostly of the store. One table of names and defaults gives a record its type,
 * equality by value, a text form and `with`.
 */
import { fieldsText, isImmutable, sameValue } from "./value";

interface RecordMethods<F> {
  /** A changed copy, or this very record when nothing changes. `undefined` clears a field. */
  with(changes: Partial<F>): this;
  equals(other: unknown): boolean;
  toString(): string;
}

type RecordClass<F> = new (fields?: Partial<F>) => Readonly<F> & RecordMethods<F>;

/** What `with` of a record takes: some of its fields. */
export type ChangesOf<R> = R extends { with(changes: infer C): unknown } ? C : never;

class RecordBase {}

/**
 * Names are written out, since a minified build renames classes.
 *
 * ```ts
 * export class UiMentionUser extends record("UiMentionUser", { userId: "", isRead: false }) {}
 * ```
 */
export function record<F extends object>(name: string, defaults: F): RecordClass<F> {
  const fieldNames = Object.keys(defaults) as (keyof F & string)[];

  class NamedRecord extends RecordBase {
    constructor(fields?: Partial<F>, others: F = defaults) {
      super();
      Object.assign(this, others, fields);
      Object.freeze(this);
    }

    with(changes: Partial<F>): this {
      const fields = this as unknown as F;
      for (const field in changes) {
        if (unchanged(fields[field], changes[field])) continue;
        const Same = this.constructor as new (changes: Partial<F>, others: F) => this;
        return new Same(changes, fields);
      }
      return this;
    }

    equals(other: unknown): boolean {
      if (other === this) return true;
      if (!(other instanceof NamedRecord) || other.constructor !== this.constructor) return false;
      const [mine, theirs] = [this as unknown as F, other as unknown as F];
      return fieldNames.every((field) => sameValue(mine[field], theirs[field]));
    }

    override toString(): string {
      return `${name}(${fieldsText(this, fieldNames)})`;
    }
  }
  return NamedRecord as unknown as RecordClass<F>;
}

/** A field that may be absent. */
export function optional<T>(): T | undefined {
  return undefined;
}

/**
 * Cheap by design: the big maps and lists of the state are only ever compared by identity here, and
 * so are records, because their own `with` has already given back the old one.
 */
function unchanged(before: unknown, after: unknown): boolean {
  if (Object.is(before, after)) return true;
  if (typeof before !== "object" || before === null || isImmutable(before)) return false;
  return !(before instanceof RecordBase) && sameValue(before, after);
}
