import type { Message } from "@bufbuild/protobuf";
import * as dto from "~/dto";

/** Some fields of a message, to be put into another: one that isn't set stays so there, too. */
export function pickFields<M extends Message, K extends keyof M>(
  message: M,
  ...names: K[]
): Partial<Pick<M, K>> {
  const entries = names.map((name) => [name, dto.isSet(message, name) ? message[name] : undefined]);
  return Object.fromEntries(entries) as Partial<Pick<M, K>>;
}
