/*
 * Draws one button that shows the member's current status, or a plus sign with a label while there
 * is none. Status, language and clock format come from hooks, and a tap leads to the status page
 * in both cases.
 */
import { nav } from "~/base/nav";
import { formatTimestamp } from "~/base/time_format";
import { EmojiImageView } from "~/common/EmojiImageView";
import { iconPlus, iconRightArrow } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import { useTranslation } from "~/common/useTranslation";
import { useTwelveHour } from "~/common/useTwelveHour";
import * as dto from "~/dto";
import styles from "./OwnStatus.module.css";
import { useCurrentStatus } from "./profile_status_page/useCurrentStatus";

/** What I say I am doing, and the way to change it. */
export function OwnStatus() {
  const { t, languageTag } = useTranslation("pages.home.profile.widgets.profile_header");
  const status = useCurrentStatus();
  const twelveHour = useTwelveHour();
  // Without a status this formats 0n and the result goes unused, since the time appears just in
  // the branch that has a status, and there not for DURATION_AUTO.
  const time = formatTimestamp(status?.endAt ?? 0n, { twelveHour }).short;
  // The text for the current language wins, and a missing or empty one falls back to the plain
  // text. When both are empty, the emoji and the end stand alone.
  const text = status && (status.textI18n[languageTag] || status.text);
  return (
    <button
      type="button"
      className={styles.status}
      onClick={() => nav.push("/home/profile/status")}
    >
      {status ? (
        <>
          <EmojiImageView emojiId={status.emojiId} size={24} />
          {text && <span className={styles.text}>{text}</span>}
          <span className={styles.end}>
            {status.duration === dto.UserStatusDuration.DURATION_AUTO
              ? t("until_meeting_end", "至会议结束")
              : t("end_at", "持续至 {{time}}", { variables: { time } })}
          </span>
          <LmIcon icon={iconRightArrow} size={scaledFontSize(16)} className={styles.arrow} />
        </>
      ) : (
        <span className={styles.none}>
          <LmIcon icon={iconPlus} size={scaledFontSize(16)} />
          {t("status", "状态")}
        </span>
      )}
    </button>
  );
}
