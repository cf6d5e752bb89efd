/*
 * Offers two buttons that push the gallery's draft and error routes.
 */
import { nav } from "~/base/nav";
import { button, row } from "./arrange";

export const piece = row(
  button("draft", () => nav.push("/gallery/draft")),
  button("error page", () => nav.push("/gallery/broken")),
);
