import { plainName } from "./plain_name";

/**
 * What a sender called a file, made fit for a folder of ours: it can't lead out of it, and shows the
 * ending that it has.
 */
export function safeName(sentName: string): string {
  const [last = ""] = sentName.split(/[/\\]/).slice(-1);
  const name = plainName(last).trim();
  return /^\.{0,2}$/.test(name) ? "file" : name;
}

/** "a.txt" and 2 give "a (2).txt"; 0 leaves the name as it is. */
export function numberedName(name: string, number: number): string {
  if (number === 0) return name;
  const dot = name.indexOf(".");
  const end = dot < 0 ? name.length : dot;
  return `${name.slice(0, end)} (${number})${name.slice(end)}`;
}
