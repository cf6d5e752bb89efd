import { nav } from "~/base/nav";

/** Shows a web page inside the app, also on top of another one. */
export function openWebView(url: string, title?: string): void {
  nav.push("/common/webview", { url, title }, { again: true });
}
