import type { LocalVideoTrack } from "livekit-client";
import { useEffect, useEffectEvent, useState } from "react";
import { logInfo } from "~/base/log";

/** What my camera sees, for as long as it is on: one that begins too late is stopped at once. */
export function usePreviewTrack(isOn: boolean, onFailed: () => void): LocalVideoTrack | undefined {
  const [track, setTrack] = useState<LocalVideoTrack>();
  const tellFailure = useEffectEvent(onFailed);
  useEffect(() => {
    if (!isOn) return;
    let isWanted = true;
    let opened: LocalVideoTrack | undefined;
    const open = async () => {
      const { cameraPreview } = await import("~/api/rtc/camera_preview");
      const preview = isWanted ? await cameraPreview() : undefined;
      if (!isWanted) return preview?.stop();
      opened = preview;
      setTrack(preview);
    };
    open().catch((error) => {
      logInfo(`no camera to look at: ${error}`);
      if (isWanted) tellFailure();
    });
    return () => {
      isWanted = false;
      opened?.stop();
      setTrack(undefined);
    };
  }, [isOn]);
  return track;
}
