/** The first that fits: a browser names its relatives too, and a system what it was made from. */
const browsers = {
  Edge: /Edg/,
  Opera: /OPR/,
  Firefox: /Firefox|FxiOS/,
  Chrome: /Chrome|CriOS/,
  Safari: /Safari/,
};
const systems = {
  iPhone: /iPhone/,
  iPad: /iPad/,
  Android: /Android/,
  ChromeOS: /CrOS/,
  macOS: /Macintosh/,
  Windows: /Windows/,
  Linux: /Linux/,
};

/** "Chrome · Windows", from what a browser tells of itself. */
export function browserName(userAgent: string): string {
  const nameIn = (known: Readonly<Record<string, RegExp>>) =>
    Object.keys(known).find((name) => known[name]?.test(userAgent));
  return [nameIn(browsers), nameIn(systems)].filter(Boolean).join(" · ");
}
