import { logInfo } from "~/base/log";
import { playbackStop } from "~/common/media_playback";
import { whenIdle } from "~/common/when_idle";
import type * as dto from "~/dto";
import { getOrg, getUser } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { storeEffect } from "~/store/store_effect";
import { downloadToTempFile } from "~/transfer";

/** The organisation's tone sounds at whoever calls and whoever is called, for as long as it rings. */
export function ringToneKeep(): void {
  storeEffect(toneOf, (tone) => {
    if (tone) void whenIdle().then(() => downloadToTempFile(tone)); // it is there when it rings
  });
  storeEffect(
    (state) => (isRinging(state) ? toneOf(state) : undefined),
    (tone) => tone && ring(tone),
  );
}

function toneOf(state: VamuxContext): dto.File | undefined {
  const { userBase } = getUser(state, state.profile.userId) ?? {};
  return getOrg(state, userBase?.orgId)?.orgInfo?.soundCalling?.audio;
}

/** Whoever is talking to others sees a second call, and goes on hearing them. */
function isRinging({ uiGlobal }: VamuxContext): boolean {
  const isAsked = uiGlobal.rtcRoomInvitationList.some(
    ({ invitationMsgId }) => invitationMsgId !== uiGlobal.rtcRoomWish?.origin, // it is being accepted
  );
  return uiGlobal.rtcRoomCallingModal !== undefined || (isAsked && !uiGlobal.currentRtcRoom);
}

function ring(tone: dto.File): () => void {
  const audio = new Audio();
  audio.loop = true;
  const end = new AbortController();
  const { signal } = end;
  const play = async () => {
    try {
      await audio.play();
    } catch (error) {
      if (signal.aborted) return;
      logInfo(`the phone rings only after the next tap: ${error}`); // browsers want one first
      addEventListener("click", play, { once: true, signal });
    }
  };
  const begin = async () => {
    const file = await downloadToTempFile(tone);
    if (!file || signal.aborted) return;
    playbackStop();
    audio.src = file.url;
    await play();
  };
  void begin();
  return () => {
    end.abort();
    audio.pause();
  };
}
