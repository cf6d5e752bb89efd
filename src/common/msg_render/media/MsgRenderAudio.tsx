/*
 * Renders a voice message as a button with its length in seconds and waves that move while it
 * plays. Whether it plays is known by the shared player and not by the component: a tap calls the
 * player, and the new state comes back through useVoicePlayer to start or stop the waves.
 */
import { type CSSProperties, useEffect, useState } from "react";
import { iconAudioMessage, iconAudioMessage1, iconAudioMessage2 } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { MsgBubble } from "~/common/msg_render/MsgBubble";
import type { MsgContentProps } from "~/common/msg_render/render_options";
import { scaledFontSize } from "~/common/scale";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { useVoiceClip } from "~/common/voice/useVoiceClip";
import { useVoicePlayer, voicePlayer } from "~/common/voice/voice_player";
import { getSettings } from "~/store/me/settings";
import styles from "./MsgRenderAudio.module.css";

const waves = [iconAudioMessage1, iconAudioMessage2, iconAudioMessage];
const WAVE_MS = 400;

/** A voice clip: a tap plays it, and the next one pauses it. */
export function MsgRenderAudio({ msg, content, options }: MsgContentProps<"audio">) {
  const { t } = useTranslation("common.msg_inline");
  const { isSentByMyself: isMine } = options;
  const isMirrored = useStoreSelector((state) => isMine && getSettings(state).messageAlignRight);
  const prepared = msg.uploadList?.[0]?.compressionAudio;
  const { clip, fetch, isAwaited } = useVoiceClip(content.audio.audio, prepared?.file);
  const { state, duration } = useVoicePlayer(clip);
  // The player's own figure wins, then that of the prepared clip, then the message's. A 0 is kept
  // by `??`, and 12.6 shows as 13.
  const seconds = Math.round(duration ?? prepared?.duration ?? content.audio.audioDuration);

  const toggle = async () => {
    if (state === "playing") return voicePlayer.pause();
    // Without a file nothing is played.
    const file = await fetch();
    if (file) void voicePlayer.play(file, 0);
  };
  return (
    <MsgBubble isMine={isMine}>
      <button
        type="button"
        className={styles.clip}
        data-mirrored={isMirrored || undefined}
        data-awaited={isAwaited || undefined}
        style={{ "--seconds": seconds } as CSSProperties}
        aria-label={`${t("audio", "[语音]")} ${seconds}″`}
        aria-pressed={state === "playing"}
        onClick={() => void toggle()}
      >
        <span className={isMirrored ? styles.mirrored : undefined}>
          <SoundWaves isMoving={state === "playing"} />
        </span>
        {seconds}″
      </button>
    </MsgBubble>
  );
}

function SoundWaves({ isMoving }: { isMoving: boolean }) {
  const [count, setCount] = useState(0);
  // The cleanup ends the timer on a pause and on unmount. The count isn't reset, so the waves go
  // on from the icon they had reached.
  useEffect(() => {
    if (!isMoving) return;
    const timer = setInterval(() => setCount((count) => count + 1), WAVE_MS);
    return () => clearInterval(timer);
  }, [isMoving]);
  // Counts 0, 1, 2 and 3 give the first, second, third and again the first icon.
  const icon = isMoving ? waves[count % waves.length] : undefined;
  return <LmIcon icon={icon ?? iconAudioMessage} size={scaledFontSize(20)} />;
}
