/** The app's pages over the lab, and what no page leads to yet. */
import { createElement } from "react";
import { createRoot } from "react-dom/client";
import { nav } from "~/base/nav";
import { restoreAppearance } from "~/common/appearance";
import { LayoutPage } from "~/pages/layout/LayoutPage";
import { callPlacesKeep } from "~/pages/meeting/overlay/call_places";
import { platform } from "~/platform";

export { chatSelect } from "~/widgets/lm_chat_selector/chat_select";
export { sendToChosen } from "~/widgets/lm_message_confirm_dialog/send_to_chosen";

/**
 * The order matters: appearance and the first page are set before anything renders, so that
 * LayoutPage starts on "/home". Each call appends another root and renders into it, so it is meant
 * to be called once for a document.
 */
export async function show(): Promise<void> {
  await restoreAppearance();
  const root = document.body.appendChild(document.createElement("div"));
  root.id = "root";
  nav.replaceAll("/home");
  platform.backKeyConnect(nav);
  callPlacesKeep();
  createRoot(root).render(createElement(LayoutPage));
}
