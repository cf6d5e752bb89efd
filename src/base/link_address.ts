/** They would act with the rights of this app, or read what lies on the device. */
const refusedSchemes = /^(javascript|data|blob|file|content|intent):$/;

/** The address that a link leads to, which people write without "http://" too. */
export function linkAddress(link: string): string | undefined {
  const written = parse(link);
  // What stands before the colon of "a.io:80" is no scheme.
  const hasScheme = written && !/\.|^localhost:/.test(written.protocol);
  const url = hasScheme ? written : parse(`http://${link.trim()}`);
  return url && !refusedSchemes.test(url.protocol) ? url.href : undefined;
}

const parse = (text: string) => (URL.canParse(text) ? new URL(text) : undefined);
