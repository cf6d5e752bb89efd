const addressPattern = /^[-a-zA-Z0-9@:%._+~#=&?/()]{3,}$/;

/** The server's address out of what the user typed; "" when that can't be one. */
export function normalizeBackendUrl(typed: string): string {
  const address = typed.trim().replace(/\/+$/, "");
  if (!addressPattern.test(address)) return "";
  const [scheme = ""] = /^https?:\/\//i.exec(address) ?? [];
  return (scheme.toLowerCase() || "http://") + address.slice(scheme.length);
}
