import { memo } from "react";
import { LiveTimeText } from "~/common/LiveTimeText";
import styles from "./MsgListTimeLine.module.css";

/** When the messages below it were written. */
export const MsgListTimeLine = memo(function MsgListTimeLine({ time }: { time: bigint }) {
  return (
    <p className={styles.time}>
      <LiveTimeText timestamp={time} withTime />
    </p>
  );
});
