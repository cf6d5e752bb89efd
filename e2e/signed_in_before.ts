import type { Phone } from "./phone";

export interface Kept {
  /** The versions of the legal texts to which the owner agreed then. */
  readonly legalTermsVersion?: string;
  readonly legalPrivacyVersion?: string;
}

/** The owner of the phone has signed in at some time before; the next visit goes on from there. */
export async function signedInBefore(phone: Phone, kept: Kept = {}): Promise<void> {
  await phone.lab(({ member }, { credentials, kept }) => member.keep(credentials, kept), {
    credentials: await phone.credentials(),
    kept: { splashLegalAgreement: true, ...kept },
  });
}
