import type { Track } from "livekit-client";
import { useCallback, useState } from "react";
import styles from "./TrackVideo.module.css";

interface TrackVideoProps {
  readonly track: Track;
  /** Of my own camera: in the one at the front I look as in a mirror. */
  readonly isMine?: boolean;
  /** Nothing is cut off; otherwise it fills its place. */
  readonly isWhole?: boolean;
}

/** A moving picture, of a camera or of a screen that someone shares. */
export function TrackVideo({ track, isMine = false, isWhole = false }: TrackVideoProps) {
  const [isMirrored, setMirrored] = useState(isMine);
  const place = useCallback(
    (video: HTMLVideoElement | null) => {
      if (!video) return;
      track.attach(video);
      return () => {
        track.detach(video);
      };
    },
    [track],
  );
  // It begins anew when the camera turns.
  const follow = () =>
    setMirrored(isMine && track.mediaStreamTrack.getSettings().facingMode !== "environment");
  return (
    <video
      ref={place}
      className={styles.video}
      data-mirrored={isMirrored || undefined}
      data-whole={isWhole || undefined}
      muted
      autoPlay
      playsInline
      onLoadedMetadata={follow}
    />
  );
}
