import { reconnectApiDebounced } from "~/actions/session/session_keep";
import { ConnectionState } from "~/api";
import { useLastingLoss } from "~/common/useLastingLoss";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { getUser } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { AlertBand } from "~/widgets/AlertBand";

/**
 * Tells that the connection has been away for a while. A tap tries again. It stands below the chats, which
 * it would move as it comes and goes if it stood above.
 */
export function ReconnectAlert() {
  const { t } = useTranslation("pages.home.message.widgets.reconnect_alert");
  const isVisible = useLastingLoss(useStoreSelector(connectionSeen));
  if (!isVisible) return null;
  const text = t("connect.failed", "连接已断开，请检查当前设备的网络设置");
  return <AlertBand text={text} onTap={reconnectApiDebounced} />;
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
