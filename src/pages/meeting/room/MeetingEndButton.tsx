/*
 * Draws the button for hanging up and hands the number of participants to `meetingLeaveAsk` at a
 * tap; the button itself changes nothing in the room and leaves all that follows to that function.
 */
import { IconButton } from "~/common/IconButton";
import { iconPhoneEndFill } from "~/common/icons";
import { scaledFontSize } from "~/common/scale";
import { useTranslation } from "~/common/useTranslation";
import styles from "./MeetingEndButton.module.css";
import { meetingLeaveAsk } from "./meeting_leave";

/** The way out of the room. `participantCount` says whom it concerns. */
export function MeetingEndButton({ participantCount }: { participantCount: number }) {
  const { t } = useTranslation("pages.meeting.widgets.header");
  return (
    <IconButton
      className={styles.end}
      icon={iconPhoneEndFill}
      size={scaledFontSize(24)}
      label={t("hang_up", "挂断")}
      onTap={() => meetingLeaveAsk(participantCount)}
    />
  );
}
