import { useEffect, useRef, useState } from "react";
import { iconMicrophone } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { useTranslation } from "~/common/useTranslation";
import { platform } from "~/platform";
import { useIsOnTop } from "~/widgets/navigator/entry";
import { AudioRecordPage } from "./AudioRecordPage";
import styles from "./ChatFooterAudioRecordPanel.module.css";
import { VoicePress } from "./voice_press";

/** Holding its button records a voice message. */
export function ChatFooterAudioRecordPanel({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.audio_record.audio_record_page");
  const [press, setPress] = useState<VoicePress>();
  const holding = useRef<ReturnType<typeof setTimeout>>(undefined);
  const isOnTop = useIsOnTop();

  useEffect(() => () => clearTimeout(holding.current), []);
  useEffect(() => {
    if (!press) return;
    if (!isOnTop) press.drop();
    const unlisten = platform.listenToForeground((inForeground) => inForeground || press.drop());
    return () => {
      unlisten();
      press.drop();
    };
  }, [press, isOnTop]);

  return (
    <div className={styles.panel}>
      <div className={styles.rings}>
        <button
          type="button"
          className={styles.button}
          aria-label={t("press_speak", "长按 说话")}
          onPointerDown={({ currentTarget, pointerId, button }) => {
            if (button !== 0) return;
            currentTarget.setPointerCapture(pointerId);
            holding.current = setTimeout(
              () => setPress(new VoicePress(chatId, () => setPress(undefined))),
              HOLD_MS,
            );
          }}
          onPointerMove={({ clientX, clientY }) => press?.move(clientX, clientY)}
          onPointerUp={() => {
            clearTimeout(holding.current);
            void press?.release();
          }}
          onPointerCancel={() => {
            clearTimeout(holding.current);
            press?.drop();
          }}
          onContextMenu={(event) => event.preventDefault()}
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
