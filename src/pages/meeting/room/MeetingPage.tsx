import { useEffect, useRef } from "react";
import { useStoreSelector } from "~/common/useStoreSelector";
import styles from "./MeetingPage.module.css";

/**
 * The open room. It fills whatever the call window gives it: the screen, or while `isShrunk` a small window
 * in which nothing takes taps. The same videos must stay mounted in both, or they flicker.
 */
export function MeetingPage({ isShrunk }: { isShrunk: boolean }) {
  const track = useStoreSelector(({ uiMeetingPage }) => {
    const [, other] = uiMeetingPage.livekitRoomState?.participants ?? [];
    const [publication] = other?.videoTrackPublications.values() ?? [];
    return publication?.track;
  });
  const video = useRef<HTMLVideoElement>(null);
  useEffect(() => {
    const element = video.current;
    if (!track || !element) return;
    track.attach(element);
    return () => {
      track.detach(element);
    };
  }, [track]);
  return (
    <div className={styles.page} data-shrunk={isShrunk || undefined}>
      <video ref={video} className={styles.picture} muted playsInline />
    </div>
  );
}
