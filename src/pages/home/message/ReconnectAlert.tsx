import { useEffect, useState } from "react";
import { reconnectApiDebounced } from "~/actions/session/session_keep";
import { ConnectionState } from "~/api";
import { iconExclamationCircle } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { getUser } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import styles from "./ReconnectAlert.module.css";

/** Most interruptions are over before anybody needs to know. */
const PATIENCE_MS = 8000;

/**
 * Tells that the connection has been away for a while. A tap tries again. It stands below the chats, which
 * it would move as it comes and goes if it stood above.
 */
export function ReconnectAlert() {
  const { t } = useTranslation("pages.home.message.widgets.reconnect_alert");
  const connection = useStoreSelector(connectionSeen);
  const [isVisible, setVisible] = useState(false);

  useEffect(() => {
    if (connection === "connected") setVisible(false);
    if (connection !== "lost") return;
    const timer = setTimeout(() => setVisible(true), PATIENCE_MS);
    return () => clearTimeout(timer);
  }, [connection]);

  if (!isVisible) return null;
  return (
    <button type="button" className={styles.alert} onClick={reconnectApiDebounced}>
      <LmIcon icon={iconExclamationCircle} size={20} className={styles.icon} />
      {t("connect.failed", "连接已断开，请检查当前设备的网络设置")}
    </button>
  );
}

/** `undefined` while it is no news: in the background, and before anything has been loaded. */
function connectionSeen(state: VamuxContext) {
  const { connectionState, profile, uiGlobal } = state;
  if (uiGlobal.backgroundMode) return undefined;
  if (connectionState === ConnectionState.Connected) return "connected";
  const isStarting =
    connectionState === ConnectionState.Disconnected && !getUser(state, profile.userId);
  return isStarting ? undefined : "lost";
}
