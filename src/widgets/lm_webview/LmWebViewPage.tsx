import { type SyntheticEvent, useState } from "react";
import { openUrl } from "~/actions/open_url";
import { nav } from "~/base/nav";
import { iconClose, iconMore } from "~/common/icons";
import { showActionSheet } from "~/common/sheet/action_sheet";
import { useTranslation } from "~/common/useTranslation";
import { useEntry } from "~/widgets/navigator/entry";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import styles from "./LmWebViewPage.module.css";

interface LmWebViewPageProps {
  readonly url: string;
  readonly title?: string;
}

export function LmWebViewPage({ url, title }: LmWebViewPageProps) {
  const { t } = useTranslation("widgets.lm_webview");
  const entry = useEntry();
  const address = webAddress(url);
  const [shownTitle, setShownTitle] = useState(title);

  const readTitle = ({ currentTarget }: SyntheticEvent<HTMLIFrameElement>) => {
    // The browser keeps the title of a page from another site to itself.
    setShownTitle(currentTarget.contentDocument?.title || title || address?.host);
  };
  const openMenu = () =>
    showActionSheet([{ label: t("open_browser", "在浏览器打开"), onTap: () => openUrl(url) }]);
  return (
    <PageNavBar
      title={shownTitle || t("loading", "加载中")}
      backButton={{
        icon: iconClose,
        label: t("common.close", "关闭"),
        onTap: () => nav.close(entry.id),
      }}
      actions={[{ icon: iconMore, label: t("common.more", "更多"), onTap: openMenu }]}
    >
      {address && (
        <iframe
          className={styles.frame}
          title={address.host}
          src={address.href}
          sandbox={sandbox(address)}
          referrerPolicy="no-referrer"
          onLoad={readTitle}
        />
      )}
    </PageNavBar>
  );
}

/** Only pages of the web: another scheme could run as part of the app. */
function webAddress(url: string): URL | undefined {
  const address = URL.canParse(url) ? new URL(url) : undefined;
  return address && /^https?:$/.test(address.protocol) ? address : undefined;
}

/** Other sites keep their storage. One that shares our origin would have the app's own rights. */
function sandbox({ origin }: URL): string {
  const rights = "allow-scripts allow-forms allow-popups allow-popups-to-escape-sandbox";
  return origin === location.origin ? rights : `${rights} allow-same-origin`;
}
