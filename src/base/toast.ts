/**
 * The one toast that the app shows at a time. It holds data and timers only, so that actions can
 * use it; the toast host draws it above every page.
 */
import { Listeners } from "./listeners";

export type ToastKind = "error" | "info" | "success" | "loading";

export interface Toast {
  readonly id: number;
  readonly kind: ToastKind;
  readonly message: string;
  /** Runs when the screen is tapped while the toast shows; the tap also hides it. */
  readonly onTap?: () => void;
}

interface ErrorToastOptions {
  readonly durationMs?: number;
  readonly onTap?: () => void;
}

const DURATION_MS = 2000;

let toast: Toast | undefined;
let lastId = 0;
let hideTimer: ReturnType<typeof setTimeout> | undefined;
const listeners = new Listeners();

export function currentToast(): Toast | undefined {
  return toast;
}

export const listenToToast = listeners.add;

export function showErrorToast(
  message: string,
  { durationMs = DURATION_MS, onTap }: ErrorToastOptions = {},
): void {
  show({ kind: "error", message, onTap }, durationMs);
}

export function showInfoToast(message: string): void {
  show({ kind: "info", message }, DURATION_MS);
}

export function showSuccessToast(message: string): void {
  show({ kind: "success", message }, DURATION_MS);
}

/** Shows a turning sign until `hideLoading`. No page can be touched meanwhile. */
export function showLoading(message: string): void {
  show({ kind: "loading", message });
}

/** Takes the loading sign away. What was reported in its place stays for its time. */
export function hideLoading(): void {
  if (toast?.kind === "loading") hideToast();
}

export function hideToast(): void {
  clearTimeout(hideTimer);
  change(undefined);
}

function show(next: Omit<Toast, "id">, durationMs?: number): void {
  clearTimeout(hideTimer); // or the timer of the toast before would end this one too early
  if (durationMs !== undefined) hideTimer = setTimeout(hideToast, durationMs);
  change({ ...next, id: ++lastId });
}

function change(next: Toast | undefined): void {
  toast = next;
  listeners.tell();
}
