/** A page for ourselves: every shared piece with awkward content, in every look. No release has it. */
import { StrictMode } from "react";
import { createRoot } from "react-dom/client";
import { nav } from "~/base/nav";
import { restoreAppearance } from "~/common/appearance";
import { restoreLanguage } from "~/common/language";
import { ErrorPage } from "~/pages/error_page/ErrorPage";
import { routes } from "~/pages/routes";
import { platform } from "~/platform";
import { Navigator } from "~/widgets/navigator/Navigator";
import { ToastHost } from "~/widgets/toast/ToastHost";
import { fillStore } from "./people";
import { galleryRoutes } from "./routes";
import { fillTalk } from "./talk";

// Nothing is drawn until both settings are back, so the first frame has the right look and
// language. If either fails, the lines below don't run.
await Promise.all([restoreAppearance(), restoreLanguage()]);
fillStore();
fillTalk();
nav.replaceAll("/gallery");
platform.backKeyConnect(nav);
// The app's own routes are needed too, since pieces push pages such as "/common/text_edit". On
// equal paths the gallery's win, being spread last.
createRoot(document.getElementById("root") as HTMLElement).render(
  <StrictMode>
    <ToastHost>
      <Navigator routes={{ ...routes, ...galleryRoutes }} ErrorPage={ErrorPage} />
    </ToastHost>
  </StrictMode>,
);
