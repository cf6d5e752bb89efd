/*
 * Two buttons push the web view route: one with an https address, one with a javascript: address,
 * for which webAddress gives undefined and no frame is drawn.
 */
import { nav } from "~/base/nav";
import { button, row } from "~/gallery/arrange";

export const piece = row(
  button("web", () => nav.push("/common/webview", { url: "https://lumora.example.com" })),
  button("script", () =>
    nav.push("/common/webview", { url: "javascript:document.title='taken over'" }),
  ),
);
