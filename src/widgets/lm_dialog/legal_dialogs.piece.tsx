/*
 * Sample buttons that each open one of the legal dialogs through `showAppDialog`.
 */
import type { ComponentType } from "react";
import { button, row } from "~/gallery/arrange";
import { showAppDialog } from "./app_dialog";
import {
  type LegalDialogProps,
  LegalPrivacyUpdateDialog,
  LegalTermsUpdateDialog,
  SplashLegalAggrementConfirmDialog,
  SplashLegalAggrementDialog,
} from "./legal_dialogs";

/**
 * Works for all of them because they share `LegalDialogProps`. Either answer just closes the
 * dialog: the boolean is dropped here.
 */
const legal = (label: string, Dialog: ComponentType<LegalDialogProps>) =>
  button(label, () => showAppDialog((close) => <Dialog onAnswer={() => close()} />));

export const piece = row(
  legal("guide", SplashLegalAggrementDialog),
  legal("second chance", SplashLegalAggrementConfirmDialog),
  legal("new terms", LegalTermsUpdateDialog),
  legal("new privacy policy", LegalPrivacyUpdateDialog),
);
