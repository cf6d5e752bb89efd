import { MediaConnectionState } from "~/api/rtc/media_room_state";
import { useLastingLoss } from "~/common/useLastingLoss";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import type { VamuxContext } from "~/store/records";
import { AlertBand } from "~/widgets/AlertBand";

/**
 * Tells that the room has been out of reach for a while. The app tries by itself to get back. It stands below
 * the pictures, since above them it would move what one can tap there.
 */
export function MeetingReconnectAlert() {
  const { t } = useTranslation("pages.meeting.widgets.reconnect_alert");
  const isLost = useLastingLoss(useStoreSelector(connectionSeen));
  return isLost && <AlertBand text={t("connect.reconnecting", "断线重连中，请稍后...")} />;
}

/** `undefined` while it is no news, as before one has come in. */
function connectionSeen({ uiMeetingPage }: VamuxContext) {
  switch (uiMeetingPage.livekitRoomState?.connectionState) {
    case MediaConnectionState.Connected:
      return "connected";
    case MediaConnectionState.Reconnecting:
    case MediaConnectionState.Disconnected:
      return "lost";
    default:
      return undefined;
  }
}
