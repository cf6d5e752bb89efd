/** Merging patches into the entries of a slice. Each kind of record has its own upsert beside this. */
import type { Message } from "@bufbuild/protobuf";
import type { Map as ImmutableMap } from "immutable";
import { sameValue } from "~/base/value";
import * as dto from "~/dto";

export interface UpsertOptions {
  /** An entry that isn't stored yet is created; otherwise its patch is ignored. */
  readonly createIfMissing?: boolean;
  /** Older sub-records replace newer ones, and `undefined` clears them. */
  readonly overwrite?: boolean;
}

/** Patches with the id of their entry: a map, or pairs, which may name an entry more than once. */
export type Patches<P> = ReadonlyMap<string, P> | readonly (readonly [string, P])[];

export function patchedIds(patches: Patches<unknown>): Set<string> {
  return new Set(Array.from(patches, ([id]) => id));
}

/**
 * The part of a patch that is news. Sub-records such as `chatBase` carry their version as their first
 * field, `chatBaseVersion`; a stored one only gives way to a greater version. Everything without a
 * version is taken as it is.
 */
export function newerFields<P extends object>(stored: object, patch: P): P {
  const names = Object.keys(patch) as (keyof P & string)[];
  const stale = names.filter((name) => {
    // Its own fields only: an unset field of a protocol message reads as an empty sub-record.
    const before = Object.hasOwn(stored, name) ? stored[name as keyof object] : undefined;
    const version = versionOf(name, before);
    return version !== undefined && version >= (versionOf(name, patch[name]) ?? 0n);
  });
  if (stale.length === 0) return patch;
  const news = { ...patch };
  for (const name of stale) delete news[name];
  return news;
}

function versionOf(name: string, subRecord: unknown): bigint | undefined {
  if (typeof subRecord !== "object" || subRecord === null) return undefined;
  return (subRecord as Record<string, bigint>)[`${name}Version`];
}

/** Merges a patch into an entry: the very same entry when it brings nothing new. */
export function merged<R extends { with(changes: P): R }, P extends object>(
  entry: R,
  patch: P,
  options: UpsertOptions,
): R {
  return entry.with(options.overwrite ? patch : newerFields(entry, patch));
}

/** For records without versions, such as emoji: what is set in the new one wins. */
export function setFieldsTaken<M extends Message>(
  stored: M,
  news: Partial<Omit<M, keyof Message>>,
): M {
  const next = dto.change(stored, news);
  return sameValue(stored, next) ? stored : next;
}

/** These were asked for: a mark for each of them that hasn't come by now. */
export function missingMarks<R>(
  entries: ImmutableMap<string, R>,
  ids: readonly string[],
  base: keyof R,
) {
  const missing = ids.filter((id) => entries.get(id)?.[base] === undefined);
  return missing.map((id) => [id, { isMissing: true }] as const);
}

/** Merges patches into the entries: the very same map when they bring nothing new. */
export function entriesUpsert<R, P>(
  entries: ImmutableMap<string, R>,
  patches: Patches<P>,
  options: UpsertOptions,
  create: (id: string) => R,
  merge: (entry: R, patch: P) => R,
): ImmutableMap<string, R> {
  return entries.withMutations((next) => {
    for (const [id, patch] of patches) {
      if (id === "") continue;
      const entry = next.get(id) ?? (options.createIfMissing ? create(id) : undefined);
      if (entry) next.set(id, merge(entry, patch));
    }
  });
}
