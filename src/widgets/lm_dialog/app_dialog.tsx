import type { ReactNode } from "react";
import { type NavEntry, nav } from "~/base/nav";
import { CommonConfirmDialog, type CommonConfirmDialogProps } from "./CommonConfirmDialog";
import { CommonInfoDialog } from "./CommonInfoDialog";

interface AppDialogOptions {
  /** Whether the device's back key closes the dialog. A tap beside it never does. */
  readonly backDismissible?: boolean;
}

/**
 * Lays a dialog over the page and waits until it is closed. `draw` gets the function that closes it;
 * the result is `undefined` when it went without an answer.
 */
export function showAppDialog<R = void>(
  draw: (close: (result?: R) => void) => ReactNode,
  { backDismissible = true }: AppDialogOptions = {},
): Promise<R | undefined> {
  const close = (result?: R) => nav.close(entry.id, result);
  const entry: NavEntry<R> = nav.show<R>("dialog", {
    view: draw(close),
    onBack: backDismissible ? undefined : () => {},
  });
  return entry.result;
}

/** Asks a question; true only when the user confirmed. */
export async function showConfirmDialog(
  question: Omit<CommonConfirmDialogProps, "onAnswer">,
): Promise<boolean> {
  const answer = await showAppDialog<boolean>((close) => (
    <CommonConfirmDialog {...question} onAnswer={close} />
  ));
  return answer === true;
}

/** Tells something; true when the user closed it with its button. */
export async function showInfoDialog(title: string, message = ""): Promise<boolean> {
  const answer = await showAppDialog<boolean>((close) => (
    <CommonInfoDialog title={title} message={message} onClose={() => close(true)} />
  ));
  return answer === true;
}
