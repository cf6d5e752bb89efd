/*
 * Shows the newest chat messages as bubbles and takes them away as they age. Time passing doesn't
 * change the store, so a timer raises a counter once a second, and each new count makes the
 * selector ask recentMeetingMsgs again with the server's current time.
 */
import { useEffect, useReducer } from "react";
import { serverNowMs } from "~/base/clock";
import { useIsSideways } from "~/common/frame";
import { useStoreSelector } from "~/common/useStoreSelector";
import { MeetingMsgLine } from "~/widgets/meeting_msgs/MeetingMsgLine";
import styles from "./MeetingRecentMsgOverlay.module.css";
import { recentMeetingMsgs } from "./recent_msgs";

const TICK_MS = 1000;

/** What was just said in the chat floats over the pictures for a moment. */
export function MeetingRecentMsgOverlay() {
  const isSideways = useIsSideways();
  const [tick, nextTick] = useReducer((count: number) => count + 1, 0);
  const msgs =
    useStoreSelector(
      ({ uiMeetingPage }) => recentMeetingMsgs(uiMeetingPage, serverNowMs(), isSideways ? 3 : 5),
      [isSideways, tick],
    ) ?? [];
  const isShown = msgs.length > 0;
  // A new message changes the store and so starts the timer; the render that finds the list empty
  // stops it. The effect depends on isShown and not on msgs, so that further messages don't
  // restart the interval.
  useEffect(() => {
    if (!isShown) return;
    const timer = setInterval(nextTick, TICK_MS);
    return () => clearInterval(timer);
  }, [isShown]);
  return (
    <div className={styles.recent}>
      {msgs.map(({ key, msg, fading }) => (
        <div
          key={key}
          className={styles.bubble}
          data-fading={fading || undefined}
          data-sideways={isSideways || undefined}
        >
          <MeetingMsgLine msg={msg} maxLine={isSideways ? 2 : 4} />
        </div>
      ))}
    </div>
  );
}
