import { currentLanguageTag } from "./text";

/** The product's pages on the web. Unless the build names a site, the server offers them itself. */
const website = () => import.meta.env.VITE_WEBSITE_URL || import.meta.env.VITE_BACKEND_URL;

/** Of the legal texts that a user agrees to today. */
export const legalVersion = "20250210";

type LegalDocument = "terms" | "privacy" | "privacy-checklist" | "open-source-statement-mobile";

export function legalUrl(document: LegalDocument): string {
  return websiteUrl(`/legal/${currentLanguageTag().toLowerCase()}/${document}`);
}

/** Where the makers can be reached. They need to know whose member it is that writes. */
export function contactUrl(reason: "report", org: Readonly<Record<string, string>> = {}): string {
  return websiteUrl(`/contact?${new URLSearchParams({ type: reason, ...org })}`);
}

export function websiteUrl(path = ""): string {
  return `${website()}${path}`;
}

/** A website in China shows under which number it is registered, and where. */
export const registration = {
  number: import.meta.env.VITE_WEBSITE_REGISTRATION,
  url: "https://beian.miit.gov.cn",
};
