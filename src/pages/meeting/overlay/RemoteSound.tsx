import type { RemoteAudioTrack } from "livekit-client";
import { useCallback } from "react";
import { useStoreSelector } from "~/common/useStoreSelector";

/** What is heard of the others, whichever of them one sees. */
export function RemoteSound() {
  const tracks = useStoreSelector(
    ({ uiMeetingPage }) => uiMeetingPage.livekitRoomState?.audioTracks ?? [],
  );
  return tracks?.map((track) => <Sound key={track.sid} track={track} />);
}

function Sound({ track }: { track: RemoteAudioTrack }) {
  const play = useCallback(
    (audio: HTMLAudioElement) => {
      track.attach(audio);
      return () => void track.detach(audio);
    },
    [track],
  );
  // biome-ignore lint/a11y/useMediaCaption: nobody writes down what they say
  return <audio ref={play} />;
}
