/*
 * Draws one status as a card that folds open to a row of durations. Tapping a duration sends the
 * status with an end time, and tapping the chosen one again sends it without an end, which turns
 * it off. What is marked as chosen comes from the current status in the store, not from the tap,
 * so a failed request leaves the marks as they were and shows a toast. Only the fold is state of
 * the card's own.
 */
import { type TransitionEvent, useState } from "react";
import { StatusSetAction } from "~/actions/me/status";
import { nav } from "~/base/nav";
import { translate } from "~/base/text";
import { showErrorToast } from "~/base/toast";
import { EmojiImageView } from "~/common/EmojiImageView";
import { iconRightArrow, iconSettings } from "~/common/icons";
import { LiveTimeText } from "~/common/LiveTimeText";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import type { StatusChoice, StatusEnd } from "~/store/me/status";
import { perform } from "~/store/store";
import { dateTimePick } from "~/widgets/date_time/date_time_pick";
import styles from "./StatusCard.module.css";
import { durationName, offeredDurations, statusEndOf } from "./status_duration";
import { useCurrentStatus } from "./useCurrentStatus";

const { DURATION_AUTO, DURATION_CUSTOM } = dto.UserStatusDuration;
/**
 * Months count from 0, so this is 1 January 2100 in local time, the last day the picker offers.
 */
const lastDay = new Date(2100, 0, 1);

/** A status, and below it the times for which it can show. */
export function StatusCard({ choice }: { choice: StatusChoice }) {
  const { t, languageTag } = useTranslation(
    "pages.home.profile.profile_status_page.widgets.status_item",
  );
  const { item } = choice;
  const status = useCurrentStatus();
  // Set only on the card whose status is showing now. Once its time is over useCurrentStatus gives
  // nothing, and the card goes back to the item's usual duration.
  const current = status?.statusId === item.statusId ? status : undefined;
  // Read only when the card first appears: the status in use starts unfolded, and later changes of
  // status neither open nor close a card.
  const [isOpen, setOpen] = useState(current !== undefined);
  const name = item.statusTextI18n[languageTag] || item.statusText;

  // Without an end the status is turned off. Success needs no message, since the card itself shows
  // the change.
  const set = async (end?: StatusEnd) => {
    const { ok } = await perform(new StatusSetAction({ choice, end }));
    if (ok) return;
    showErrorToast(
      translate("pages.home.profile.profile_status_page.user_status_update.failed", "更新失败"),
    );
  };
  const setCustom = async () => {
    const title = t("custom_time", "自定义时间");
    // Closing the picker without a time sends nothing, so the present status stays.
    const end = await dateTimePick({ title, tense: "future", lastDay });
    // The picked moment goes out in milliseconds, as a bigint like the ends from statusEndOf.
    if (end) await set({ duration: DURATION_CUSTOM, endAt: BigInt(end.getTime()) });
  };

  // At the end of the page it would open out of sight.
  const show = ({ currentTarget }: TransitionEvent<HTMLElement>) =>
    isOpen && currentTarget.scrollIntoView({ block: "nearest", behavior: "smooth" });

  // Such a status has no clock time to show, so words take the place of both the time and its
  // prefix.
  const isUntilMeetingEnd = current?.duration === DURATION_AUTO;
  const end = isUntilMeetingEnd
    ? t("until_meeting_end", "持续至会议结束")
    : current && <LiveTimeText timestamp={current.endAt} dateOnly withTime />;
  // Neither of these two durations has a chip of its own. The last chip stands for both: it shows
  // the end and, when tapped, turns the status off instead of opening the picker.
  const isOther = isUntilMeetingEnd || current?.duration === DURATION_CUSTOM;
  return (
    <section className={styles.card}>
      <button
        type="button"
        className={styles.header}
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
      >
        <EmojiImageView emojiId={item.statusEmojiId} size={50} />
        <span className={styles.texts}>
          <span className={styles.name}>{name}</span>
          <span className={styles.detail}>
            {current && !isUntilMeetingEnd && t("end_at", "持续至")}
            {current ? end : durationName(item.duration)}
          </span>
        </span>
        <LmIcon icon={iconRightArrow} size={scaledFontSize(16)} className={styles.arrow} />
      </button>
      <div className={styles.fold} inert={!isOpen} onTransitionEnd={show}>
        <div className={styles.body}>
          <h2 className={styles.caption}>{t("duration", "持续时间")}</h2>
          <div className={styles.chips}>
            {offeredDurations.map((duration) => {
              // With no current status the right side is undefined, so no chip is pressed.
              const isChosen = duration === current?.duration;
              return (
                <button
                  key={duration}
                  type="button"
                  className={styles.chip}
                  aria-pressed={isChosen}
                  onClick={() => void set(isChosen ? undefined : statusEndOf(duration))}
                >
                  {durationName(duration)}
                </button>
              );
            })}
            <button
              type="button"
              className={styles.chip}
              aria-pressed={isOther}
              onClick={() => void (isOther ? set() : setCustom())}
            >
              {isOther ? end : t("custom_time", "自定义时间")}
            </button>
          </div>
          <button
            type="button"
            className={styles.more}
            onClick={() => nav.push("/home/profile/status/item", { choice })}
          >
            <LmIcon icon={iconSettings} size={scaledFontSize(16)} />
            {t("settings", "更多设置")}
          </button>
        </div>
      </div>
    </section>
  );
}
