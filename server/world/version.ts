import { Refusal } from "../refusal";

/** Whoever changes a record must have seen its latest version. */
export function checkVersion(held: bigint, current: bigint): void {
  if (held !== current) throw new Refusal("数据已更新，请重试", "versionConflict");
}
