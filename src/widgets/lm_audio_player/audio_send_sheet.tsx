/*
 * Shows the audio player in a dialog over the page, with buttons to cancel or send when the caller
 * passes `onSend`. The dialog's `close` goes to the sheet, which calls it from the buttons and
 * from a click beside the panel.
 */
import { useTranslation } from "~/common/useTranslation";
import { showAppDialog } from "~/widgets/lm_dialog/app_dialog";
import { DialogButtons } from "~/widgets/lm_dialog/DialogFrame";
import styles from "./audio_send_sheet.module.css";
import { LmAudioPlayer, type LmAudioPlayerProps } from "./LmAudioPlayer";

interface AudioSendSheetProps extends LmAudioPlayerProps {
  /** Offers to send the clip. */
  readonly onSend?: () => void;
}

/** Lays a voice clip over the page, to listen to it. */
export function audioSendSheetShow(clip: AudioSendSheetProps): void {
  void showAppDialog((close) => <AudioSendSheet {...clip} close={() => close()} />);
}

/**
 * Takes out `onSend` and `close`, so that the rest is just what the player needs. A click inside
 * the panel bubbles up with another target than the outer element, and so does not close the
 * sheet.
 */
function AudioSendSheet({ onSend, close, ...clip }: AudioSendSheetProps & { close: () => void }) {
  const { t } = useTranslation("common");
  return (
    // biome-ignore lint/a11y: the back key does the same
    <div
      className={styles.beside}
      onClick={({ target, currentTarget }) => target === currentTarget && close()}
    >
      <div className={styles.panel} role="dialog" aria-modal>
        <LmAudioPlayer {...clip} />
        {onSend && (
          <DialogButtons
            buttons={[
              { label: t("cancel", "取消"), tone: "plain", onTap: close },
              {
                label: t("send", "发送"),
                tone: "primary",
                // The sheet is told to close before the caller's `onSend` runs.
                onTap() {
                  close();
                  onSend();
                },
              },
            ]}
          />
        )}
      </div>
    </div>
  );
}
