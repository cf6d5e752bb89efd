/**
 * Diagnostic lines of the app, printed by development builds only. Log ids, never names, texts or
 * tokens: logs get passed on.
 */
const enabled = import.meta.env.DEV || import.meta.env.MODE === "test";

export function logInfo(message: string): void {
  if (enabled) console.info(message);
}

export function logError(message: string, error?: unknown): void {
  if (enabled) console.error(message, error ?? "");
}
