/** What a participant of a media room sends. It changes without the state knowing. */
import type { Participant, Track } from "livekit-client";
import { throttled } from "~/base/debouncer";

export type MediaSource = "camera" | "microphone" | "screen_share";

const changingEvents = [
  "trackPublished",
  "trackUnpublished",
  "trackSubscribed",
  "trackUnsubscribed",
  "trackSubscriptionPermissionChanged",
  "trackMuted",
  "trackUnmuted",
  "localTrackPublished",
  "localTrackUnpublished",
  "isSpeakingChanged",
  "connectionQualityChanged",
] as const;

const FRAME_MS = 16;

/** Calls `listener` after changes, at most once a frame, until the returned function is called. */
export function listenToMedia(
  participants: readonly Participant[],
  listener: () => void,
): () => void {
  let isOver = false;
  const tell = throttled(() => isOver || listener(), FRAME_MS);
  for (const participant of participants) {
    for (const event of changingEvents) participant.on(event, tell);
  }
  return () => {
    isOver = true;
    for (const participant of participants) {
      for (const event of changingEvents) participant.off(event, tell);
    }
  };
}

/** The media client's own word for it. Its table of them would bring all its code along. */
export const trackSource = (source: MediaSource) => source as Track.Source;

/** Whether anything of it is to be heard or seen. */
export function isSending(participant: Participant | undefined, source: MediaSource): boolean {
  const publication = participant?.getTrackPublication(trackSource(source));
  return publication !== undefined && !publication.isMuted;
}

/** What one sees of it, once that has come. */
export function pictureTrack(
  participant: Participant | undefined,
  source: "camera" | "screen_share",
): Track | undefined {
  return isSending(participant, source)
    ? participant?.getTrackPublication(trackSource(source))?.track
    : undefined;
}

export function sourcesSent(participant: Participant): readonly MediaSource[] {
  return [...participant.trackPublications.values()]
    .filter(({ isMuted }) => !isMuted)
    .map(({ source }) => source as string as MediaSource);
}
