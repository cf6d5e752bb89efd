/*
 * Draws a reject button and one button for each acceptance, and sends the answer for the
 * invitation. The label of the tapped acceptance is kept as state while its answer is under way:
 * it blocks further acceptances and puts the waiting mark on that button.
 */
import { useState } from "react";
import { defaultSpeakerGet } from "~/actions/calls/audio_output";
import { RtcRoomInvitationAnswerAction } from "~/actions/calls/invitation_answer";
import type { RoomDevices } from "~/actions/calls/room_enter";
import { performAndTell } from "~/common/perform_and_tell";
import { useTranslation } from "~/common/useTranslation";
import { perform } from "~/store/store";
import { WaitingMark } from "~/widgets/WaitingMark";
import styles from "./AnswerRow.module.css";

interface Acceptance {
  /**
   * Serves as React key and as the mark of the tapped button, so labels within one row have to
   * differ.
   */
  readonly label: string;
  /** Without a choice of its own the sound comes out where it does by itself. */
  readonly devices: Pick<RoomDevices, "defaultMicrophoneStatus" | "defaultCameraStatus"> &
    Partial<RoomDevices>;
}

interface AnswerRowProps {
  readonly invitationMsgId: string;
  readonly acceptances: readonly Acceptance[];
}

/** The ways to answer an invitation. It takes one answer, and another only when that has failed. */
export function AnswerRow({ invitationMsgId, acceptances }: AnswerRowProps) {
  const { t } = useTranslation("common");
  const [accepted, setAccepted] = useState<Acceptance["label"]>();
  // An answer without `devices` is the refusal.
  const reject = () => perform(new RtcRoomInvitationAnswerAction({ invitationMsgId }));
  const accept = async ({ label, devices: chosen }: Acceptance) => {
    if (accepted) return;
    setAccepted(label);
    // `chosen` is spread last and wins. A call passes just microphone and camera, so its speaker
    // comes from the default; a speaker key that is present replaces the default, even when its
    // value is undefined.
    const devices = { ...(await defaultSpeakerGet()), ...chosen };
    await performAndTell(new RtcRoomInvitationAnswerAction({ invitationMsgId, devices }));
    // Opens the row for another try.
    setAccepted(undefined);
  };
  return (
    <div className={styles.row}>
      <button type="button" className={styles.reject} onClick={reject}>
        <span className={styles.label}>{t("reject", "拒绝")}</span>
      </button>
      <div className={styles.acceptances}>
        {acceptances.map((acceptance) => (
          <button
            key={acceptance.label}
            type="button"
            className={styles.accept}
            aria-busy={acceptance.label === accepted}
            onClick={() => accept(acceptance)}
          >
            <span className={styles.label}>{acceptance.label}</span>
            {acceptance.label === accepted && <WaitingMark />}
          </button>
        ))}
      </div>
    </div>
  );
}
