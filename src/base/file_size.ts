const units = ["B", "KB", "MB", "GB", "TB", "PB", "EB", "ZB", "YB"];

/** "1.5 KB": a number of bytes for people. */
export function fileSizeFormat(bytes: number | bigint): string {
  let value = Number(bytes);
  let unit = 0;
  while (value >= 1024 && unit < units.length - 1) {
    value /= 1024;
    unit++;
  }
  return `${value.toFixed(unit === 0 ? 0 : 1)} ${units[unit]}`;
}
