/*
 * Draws the overlay for a voice press and stays mounted when there is none, being then hidden from
 * assistive technology. The press announces a change of area, so that arrives by subscription and
 * decides the texts and the highlighted target. Seconds and loudness are not announced and are
 * polled instead. The polling sits in small components of their own, so a tick redraws the number
 * or the bars and not the whole page.
 */
import { type ReactNode, useEffect, useState, useSyncExternalStore } from "react";
import { iconClose, iconPlayArrow } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { useTranslation } from "~/common/useTranslation";
import styles from "./AudioRecordPage.module.css";
import type { RecordArea, VoicePress } from "./voice_press";

/** Covers the chat while someone speaks, and shows where the finger may go. */
export function AudioRecordPage({ press }: { press: VoicePress | undefined }) {
  const { t } = useTranslation("pages.chat.audio_record.audio_record_page");
  // When a press arrives, the subscribe function changes from never to that press's listen, which
  // makes React subscribe to the new press and drop the old subscription. Without a press the area
  // reads as "record".
  const area = useSyncExternalStore(press?.listen ?? never, () => press?.area ?? "record");
  return (
    <div className={styles.page} data-pressing={Boolean(press) || undefined} aria-hidden={!press}>
      <p className={styles.seconds}>{press && <Seconds press={press} />}″</p>
      <div className={styles.bubble}>
        {area === "cancel" ? t("release_cancel", "松开   取消") : press && <Level press={press} />}
      </div>
      <div className={styles.targets}>
        <Target area="cancel" current={area} label={t("common.cancel", "取消")}>
          <LmIcon icon={iconClose} size={36} />
        </Target>
        <Target area="listen" current={area} label={t("play", "播放")}>
          <LmIcon icon={iconPlayArrow} size={36} />
        </Target>
      </div>
      <div className={styles.foot} data-current={area === "record" || undefined}>
        {area === "record" ? t("release_over", "松开 结束") : t("press_speak", "长按 说话")}
      </div>
    </div>
  );
}

/**
 * Takes the place of listen while there is no press: it ignores the callback and returns an
 * unsubscribe that does nothing. It has to be one constant, because a new function at each render
 * would make React subscribe again each time.
 */
const never = () => () => {};

interface TargetProps {
  readonly area: RecordArea;
  readonly current: RecordArea;
  readonly label: string;
  readonly children: ReactNode;
}

function Target({ area, current, label, children }: TargetProps) {
  return (
    <div className={styles.target} data-current={area === current || undefined}>
      <span>{children}</span>
      {label}
    </div>
  );
}

function Seconds({ press }: { press: VoicePress }) {
  // Asking five times a second keeps the shown number at most about 200 ms behind the real change
  // of second.
  return useRepeated(() => press.seconds, 200);
}

/** How high each bar is at the loudest. */
const bars = [15, 50, 25, 75, 50, 100, 75, 50, 25, 50, 15];

function Level({ press }: { press: VoicePress }) {
  // The level scales each bar: at 0.5 the bar of 100 is 50 high and the bar of 15 is 7.5. In
  // silence the level is 0, and the minimum of 4 keeps every bar visible.
  const level = useRepeated(() => press.level, 100);
  return bars.map((height, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: they have no other name
    <i key={index} style={{ height: Math.max(4, level * height) }} />
  ));
}

/** Asks again and again, since nobody tells. */
function useRepeated(ask: () => number, periodMs: number): number {
  // Passed as a function, ask is called by React for the first value, so a number shows before the
  // first tick.
  const [value, setValue] = useState(ask);
  // There is no dependency list on purpose of the closure: after each render the timer is set anew
  // with the latest ask, so it reads from the current press. An interval that outlived a render
  // would go on asking the earlier one.
  useEffect(() => {
    const timer = setInterval(() => setValue(ask()), periodMs);
    return () => clearInterval(timer);
  });
  return value;
}
