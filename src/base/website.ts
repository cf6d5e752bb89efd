import { currentLanguageTag } from "./text";

/** The product's pages on the web. Unless the build names a site, the server offers them itself. */
const website = () => import.meta.env.VITE_WEBSITE_URL || import.meta.env.VITE_BACKEND_URL;

/** Of the legal texts that a user agrees to today. */
export const legalVersion = "20250210";

export function legalUrl(document: "terms" | "privacy" | "privacy-checklist"): string {
  return `${website()}/legal/${currentLanguageTag().toLowerCase()}/${document}`;
}

/** Where the makers can be reached. */
export function contactUrl(reason: "report"): string {
  return `${website()}/contact?type=${reason}`;
}
