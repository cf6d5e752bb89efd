import { useEffect, useRef, useState } from "react";
import { translate } from "~/base/text";
import { showErrorToast } from "~/base/toast";
import { playbackAwait } from "~/common/media_playback";
import { useFileCopy } from "~/common/useFileCopy";
import type * as dto from "~/dto";
import { downloadToTempFile, localFileGet } from "~/transfer";

/** The local file of a voice message, once there is one, and the way to have it. */
export function useVoiceClip(file: dto.File | undefined, recorded?: File) {
  const [fetched, setFetched] = useState<File>();
  const isShown = useRef(false);
  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
    };
  }, []);

  const { progress } = useFileCopy(file?.uri ?? "");
  return {
    /** It is on its way. */
    isAwaited: progress?.isWorking,
    clip: recorded ?? fetched ?? (file && localFileGet(file.uri)?.file),
    /** To play it. Nothing when it can't be had, or isn't to be heard any more. */
    async fetch(): Promise<File | undefined> {
      const isWanted = playbackAwait();
      const clip = recorded ?? (file && (await downloadToTempFile(file))?.file);
      if (!isShown.current) return undefined;
      if (!clip) showErrorToast(translate("common.load_failed", "加载失败"));
      setFetched(clip);
      return isWanted() ? clip : undefined;
    },
  };
}
