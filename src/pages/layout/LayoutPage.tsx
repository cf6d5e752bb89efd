import { Navigator } from "../../widgets/navigator/Navigator";
import { ToastHost } from "../../widgets/toast/ToastHost";
import { ErrorPage } from "../error_page/ErrorPage";
import { routes } from "../routes";
import styles from "./LayoutPage.module.css";

/** What stays on the screen whatever page is open. */
export function LayoutPage() {
  return (
    <div className={styles.frame}>
      <ToastHost>
        <Navigator routes={routes} ErrorPage={ErrorPage} />
      </ToastHost>
    </div>
  );
}
