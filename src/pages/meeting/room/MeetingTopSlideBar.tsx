/*
 * Draws one row of controls: shrink, the meeting's title and duration, the three devices and the
 * end button. `MeetingPage` mounts it while the room is sideways and not shrunk. It stands beside
 * the page's content, not in it, so taps on it don't reach the handler there that slides the
 * panel.
 */
import { MeetingShrinkAction } from "~/actions/calls/room_stage";
import { IconButton } from "~/common/IconButton";
import { iconRightArrow, iconShrink } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import { useTranslation } from "~/common/useTranslation";
import { usePanelVisible } from "~/pages/meeting/common/usePanelVisible";
import { meetingShare } from "~/pages/meeting/share/meeting_share";
import { emit } from "~/store/store";
import { MeetingDurationLabel } from "./MeetingDurationLabel";
import { MeetingEndButton } from "./MeetingEndButton";
import styles from "./MeetingTopSlideBar.module.css";
import {
  MeetingCameraButton,
  MeetingMicrophoneButton,
  MeetingSpeakerButton,
} from "./room_device_buttons";

/** Takes the place of header and footer on a phone that is turned sideways, over the pictures. */
export function MeetingTopSlideBar({ participantCount }: { participantCount: number }) {
  const { t } = useTranslation("pages.meeting.widgets.header");
  // A hidden bar stays mounted and is only marked for the stylesheet. `|| undefined` leaves the
  // attribute out altogether, since React would write `false` as the text "false" and a selector
  // for its mere presence would still match.
  return (
    <div className={styles.bar} data-hidden={!usePanelVisible() || undefined}>
      <IconButton
        className={styles.shrink}
        icon={iconShrink}
        size={scaledFontSize(24)}
        label={t("shrink", "缩小")}
        onTap={() => emit(new MeetingShrinkAction({ mini: true }))}
      />
      <MeetingTopInfo />
      <MeetingMicrophoneButton showLabel={false} />
      <MeetingCameraButton showLabel={false} />
      <MeetingSpeakerButton showLabel={false} />
      <MeetingEndButton participantCount={participantCount} />
    </div>
  );
}

/** A tap tells how others find the room. */
function MeetingTopInfo() {
  // These texts have a section of their own, apart from the header texts that the bar uses for its
  // shrink label.
  const { t } = useTranslation(
    "pages.meeting.widgets.content.stage_view.side_stage.widgets.top_slide_bar.meeting_info",
  );
  return (
    <button type="button" className={styles.info} onClick={meetingShare}>
      <span className={styles.title}>
        {t("title", "{{appName}}会议")}
        <LmIcon icon={iconRightArrow} size={16} />
      </span>
      <span className={styles.duration}>
        <MeetingDurationLabel />
      </span>
    </button>
  );
}
