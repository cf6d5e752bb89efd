/*
 * Turns taps and holds on one button into files. A tap goes straight to `take`; a hold starts a
 * recording, which ends by release, by drop or by the timer, all through `end`. The parent hears
 * of each start and end, and gets a file only from `take`.
 */
import { type CSSProperties, useRef, useState } from "react";
import { logError } from "~/base/log";
import type { Camera } from "~/platform";
import { useHold } from "~/widgets/useHold";
import styles from "./Shutter.module.css";

interface ShutterProps {
  /** Missing until it is open. */
  readonly camera: Camera | undefined;
  readonly withRecording: boolean;
  readonly label: string;
  readonly onRecording: (isRecording: boolean) => void;
  readonly onCapture: (file: File) => void;
}

interface Recording {
  readonly startedAt: number;
  readonly end: () => Promise<File>;
}

const HOLD_MS = 400;
const LONGEST_MS = 15_000;
/** A shorter video is dropped. */
const SHORTEST_MS = 1000;

/** A tap takes a photo. Holding it records, where that is wanted. */
export function Shutter(props: ShutterProps) {
  const { camera, withRecording, label, onRecording, onCapture } = props;
  const [isRecording, setRecording] = useState(false);
  // A ref beside the state, since `end` also runs from a timer set in an earlier render and must
  // see the recording as it is now.
  const recording = useRef<Recording>(undefined);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const isBusy = useRef(false);

  const recordingChange = (now: Recording | undefined) => {
    recording.current = now;
    setRecording(now !== undefined);
    onRecording(now !== undefined);
  };
  const take = async (what: () => Promise<File>) => {
    // A ref again, so a second tap counts as busy at once, without waiting for a render.
    if (isBusy.current) return;
    isBusy.current = true;
    try {
      onCapture(await what());
    } catch (error) {
      // A failure is only logged, and the flag below is cleared after it too, so the next tap
      // works.
      logError("nothing was taken", error);
    }
    isBusy.current = false;
  };
  const end = () => {
    clearTimeout(timer.current);
    const ended = recording.current;
    // The timer and the finger can both end one recording; whichever comes second finds none and
    // stops here.
    if (!ended) return;
    recordingChange(undefined);
    // The camera has to be stopped either way. Started at 5000 and released at 5600, a recording
    // lasts 600 ms, under the 1000 needed, so its file goes nowhere.
    if (Date.now() - ended.startedAt >= SHORTEST_MS) void take(ended.end);
    else void ended.end();
  };
  const button = useHold<HTMLButtonElement>(HOLD_MS, () => {
    if (!camera || !withRecording) return undefined;
    recordingChange({ startedAt: Date.now(), end: camera.record() });
    timer.current = setTimeout(end, LONGEST_MS);
    return { release: end, drop: end };
  });

  return (
    <button
      ref={button}
      type="button"
      className={styles.shutter}
      data-recording={isRecording || undefined}
      style={{ "--longest": `${LONGEST_MS}ms` } as CSSProperties}
      aria-label={label}
      disabled={!camera}
      onClick={() => camera && void take(camera.takePhoto)}
    >
      <svg viewBox="0 0 72 72" aria-hidden="true">
        <circle cx="36" cy="36" r="34" pathLength="1" />
      </svg>
    </button>
  );
}
