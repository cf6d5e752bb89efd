import type { Track } from "livekit-client";
import { useCallback, useState } from "react";
import styles from "./TrackVideo.module.css";

interface TrackVideoProps {
  readonly track: Track;
  /** Of my own camera: in the one at the front I look as in a mirror. */
  readonly isMine?: boolean;
}

/** The moving picture of a camera. It fills its place. */
export function TrackVideo({ track, isMine = false }: TrackVideoProps) {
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
      muted
      autoPlay
      playsInline
      onLoadedMetadata={follow}
    />
  );
}
