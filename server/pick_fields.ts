import type { Message } from "@bufbuild/protobuf";
import { sameValue } from "~/base/value";
import * as dto from "~/dto";

/** Some fields of a message, to be put into another: one that isn't set stays so there, too. */
export function pickFields<M extends Message, K extends keyof M>(
  message: M,
  ...names: K[]
): Partial<Pick<M, K>> {
  const entries = names.map((name) => [name, dto.isSet(message, name) ? message[name] : undefined]);
  return Object.fromEntries(entries) as Partial<Pick<M, K>>;
}

/** Those of the named fields in which a record differs from the current one. */
export function changedFields<T extends object, K extends keyof T>(
  current: T,
  asked: T,
  ...names: K[]
): Partial<Pick<T, K>> {
  const different = names.filter((name) => !sameValue(current[name], asked[name]));
  return Object.fromEntries(different.map((name) => [name, asked[name]])) as Partial<Pick<T, K>>;
}
