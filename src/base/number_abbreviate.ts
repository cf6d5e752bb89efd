const suffixes = ["", "K", "M", "B", "T"];

/** 1500 becomes "1.5K": a count that fits into a small place. */
export function numberAbbreviate(count: number | bigint): string {
  let value = Number(count);
  let divisions = 0;
  for (; value >= 1000 && divisions < suffixes.length - 1; divisions++) value /= 1000;
  return value.toFixed(divisions && 1) + suffixes[divisions];
}
