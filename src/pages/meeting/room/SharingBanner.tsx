import { useIsSideways } from "~/common/frame";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { participantName } from "~/pages/meeting/common/participant_name";
import { usePanelVisible } from "~/pages/meeting/common/usePanelVisible";
import styles from "./SharingBanner.module.css";

/** Says whose screen is large. Sideways it lies over the picture, and comes and goes with the bar above. */
export function SharingBanner({ member }: { member: dto.RtcRoomMember }) {
  const { t } = useTranslation("pages.meeting.widgets.content.stage_view.side_stage");
  const { userId } = member.rtcRoomMemberBase;
  const name = useStoreSelector((state) => participantName(state, userId), [userId]) ?? "";
  return (
    <p
      className={useIsSideways() ? styles.overlay : styles.line}
      data-hidden={!usePanelVisible() || undefined}
    >
      {t("screen_sharing", "{{name}}正在共享屏幕", { variables: { name } })}
    </p>
  );
}
