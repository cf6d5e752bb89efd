/*
 * Ties the hold gesture to a recording. Once the button has been held long enough, a VoicePress is
 * made and goes two ways: back to useHold, which needs it as the target of the gesture, and into
 * state, from which the overlay draws it. When the press ends, its callback clears the state and
 * the overlay has nothing left to show.
 */
import { useState } from "react";
import { iconMicrophone } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { useTranslation } from "~/common/useTranslation";
import { useHold } from "~/widgets/useHold";
import { AudioRecordPage } from "./AudioRecordPage";
import styles from "./ChatFooterAudioRecordPanel.module.css";
import { VoicePress } from "./voice_press";

/** Holding its button records a voice message. */
export function ChatFooterAudioRecordPanel({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.audio_record.audio_record_page");
  const [press, setPress] = useState<VoicePress>();
  const button = useHold<HTMLButtonElement>(HOLD_MS, () => {
    // Making the press already stops playback and asks for the microphone, so it must happen here
    // and not during a render.
    const press = new VoicePress(chatId, () => setPress(undefined));
    setPress(press);
    return press;
  });
  return (
    <div className={styles.panel}>
      <div className={styles.rings}>
        <button
          ref={button}
          type="button"
          className={styles.button}
          aria-label={t("press_speak", "长按 说话")}
        >
          <LmIcon icon={iconMicrophone} size={36} />
        </button>
      </div>
      <AudioRecordPage press={press} />
    </div>
  );
}

/** A tap isn't meant to record. */
const HOLD_MS = 300;
