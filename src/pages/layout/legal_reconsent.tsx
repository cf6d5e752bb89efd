/*
 * Compares the versions kept in the login info with the current one and asks about the terms
 * first, then privacy. Each yes is saved before the next question.
 */
import type { ComponentType } from "react";
import { changeLoginInfo, type LoginInfo, loadLoginInfo } from "~/api/login_info";
import { legalVersion } from "~/base/website";
import { platform } from "~/platform";
import { showAppDialog } from "~/widgets/lm_dialog/app_dialog";
import {
  type LegalDialogProps,
  LegalPrivacyUpdateDialog,
  LegalTermsUpdateDialog,
} from "~/widgets/lm_dialog/legal_dialogs";

/** Someone who once agreed to older legal texts agrees to the new ones, or leaves. */
export async function legalReconsent(): Promise<void> {
  // A version that was never recorded counts as current, so it raises no question.
  const { legalTermsVersion = legalVersion, legalPrivacyVersion = legalVersion } =
    await loadLoginInfo();
  // Terms that are up to date pass without a dialog; a no or a closed question skips privacy.
  const hasTerms =
    legalTermsVersion >= legalVersion ||
    (await askAgain(LegalTermsUpdateDialog, { legalTermsVersion: legalVersion }));
  if (hasTerms && legalPrivacyVersion < legalVersion) {
    await askAgain(LegalPrivacyUpdateDialog, { legalPrivacyVersion: legalVersion });
  }
}

/** `undefined` when signing out has closed the question. */
async function askAgain(
  Dialog: ComponentType<LegalDialogProps>,
  agreed: Partial<LoginInfo>,
): Promise<boolean | undefined> {
  const answer = await showAppDialog<boolean>((close) => <Dialog onAnswer={close} />, {
    backDismissible: false,
  });
  // A plain `else` would also exit the app when signing out closes the dialog.
  if (answer) await changeLoginInfo((info) => info.with(agreed));
  else if (answer === false) platform.exit();
  return answer;
}
