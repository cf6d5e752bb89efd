/*
 * Starts the app: error logging comes first, then the React root and the platform settings, and
 * last `appStart`, which is handed the first render as a callback. With the listeners already in
 * place, a missing root element is logged as well.
 */
import { StrictMode } from "react";
import { flushSync } from "react-dom";
import { createRoot } from "react-dom/client";
import { logError } from "./base/log";
import { nav } from "./base/nav";
import { LayoutPage } from "./pages/layout/LayoutPage";
import { appStart } from "./pages/splash/app_start";
import { platform } from "./platform";

const logUncaught = (error: unknown) => logError("[ERROR FROM OUT_SIDE FRAMEWORK]", error);
addEventListener("error", ({ error }) => logUncaught(error));
addEventListener("unhandledrejection", ({ reason }) => logUncaught(reason));

const element = document.getElementById("root");
if (!element) throw new Error("index.html has no root");
const root = createRoot(element, { onUncaughtError: logUncaught, onCaughtError: logUncaught });

platform.landscapeAllow(false);
platform.backKeyConnect(nav);
void appStart(() => {
  // Has the page in the DOM before the callback returns.
  flushSync(() => {
    root.render(
      <StrictMode>
        <LayoutPage />
      </StrictMode>,
    );
  });
});
