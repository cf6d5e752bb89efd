import { StrictMode } from "react";
import { createRoot } from "react-dom/client";
import { logError } from "./base/log";
import { nav } from "./base/nav";
import { LayoutPage } from "./pages/layout/LayoutPage";
import { appStart } from "./pages/splash/app_start";
import { platform } from "./platform";

const logUncaught = (error: unknown) => logError("[ERROR FROM OUT_SIDE FRAMEWORK]", error);
addEventListener("error", ({ error }) => logUncaught(error));
addEventListener("unhandledrejection", ({ reason }) => logUncaught(reason));

const root = document.getElementById("root");
if (!root) throw new Error("index.html has no root");

platform.landscapeAllow(false);
nav.replaceAll("/splash");
platform.backKeyConnect(nav);
createRoot(root, { onUncaughtError: logUncaught, onCaughtError: logUncaught }).render(
  <StrictMode>
    <LayoutPage />
  </StrictMode>,
);
void appStart();
