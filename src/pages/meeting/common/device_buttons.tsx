/** The buttons for a member's microphone, camera and speaker. They show what they are given, and ask. */
import {
  iconEarpiece,
  iconHeadphone,
  iconMicrophoneFill,
  iconMicrophoneFillDisable,
  iconSpeaker,
  iconSpeakerMute,
  iconVideoCameraFill,
  iconVideoCameraFillDisable,
} from "~/common/icons";
import { showActionSheet } from "~/common/sheet/action_sheet";
import { useOneAtATime } from "~/common/useOneAtATime";
import { useTranslation } from "~/common/useTranslation";
import { platform } from "~/platform";
import { MeetingSpeakerButtonStatus } from "~/store/records/enums";
import { IconTextButton } from "~/widgets/IconTextButton";
import styles from "./device_buttons.module.css";

const { ENABLE_SPEAKER, ENABLE_EARPIECE, ENABLE_HEADPHONE, DISABLE, NO_GRANTED } =
  MeetingSpeakerButtonStatus;

/**
 * What the microphone and camera buttons take. The caller owns the state: a tap only asks, and the
 * look changes when enabled comes back different.
 */
interface DeviceButtonFaceProps {
  readonly enabled: boolean;
  readonly showLabel?: boolean;
  /** Only looks so: a tap can still say why. */
  readonly dimmed?: boolean;
  /** Asked to switch the device. Until that has ended the button takes no further tap. */
  readonly onToggle: (on: boolean) => Promise<unknown>;
}

/**
 * The icon shows how the microphone is now, the label what a tap would do. While it is on, the
 * plain microphone stands beside the word for muting.
 */
export function MeetingMicrophoneButtonFace(props: DeviceButtonFaceProps) {
  const { t } = useTranslation("pages.meeting.widgets.button");
  // Both branches render a DeviceButton in the same place, so React keeps one instance. Its busy
  // state therefore lasts even if enabled changes while onToggle is still running.
  return props.enabled ? (
    <DeviceButton {...props} icon={iconMicrophoneFill} label={t("microphone.disable", "静音")} />
  ) : (
    <DeviceButton
      {...props}
      icon={iconMicrophoneFillDisable}
      label={t("microphone.enable", "解除静音")}
    />
  );
}

/**
 * Follows the same rule as the microphone: the icon tells the present state and the label the next
 * one, and one DeviceButton lives on through the switch.
 */
export function MeetingCameraButtonFace(props: DeviceButtonFaceProps) {
  const { t } = useTranslation("pages.meeting.widgets.button");
  return props.enabled ? (
    <DeviceButton {...props} icon={iconVideoCameraFill} label={t("camera.disable", "停止视频")} />
  ) : (
    <DeviceButton
      {...props}
      icon={iconVideoCameraFillDisable}
      label={t("camera.enable", "开启视频")}
    />
  );
}

interface DeviceButtonProps extends DeviceButtonFaceProps {
  readonly icon: string;
  readonly label: string;
}

/**
 * Asks for the opposite of what is shown: with enabled true, onToggle gets false. The promise it
 * returns goes to run, which is how the button knows how long to wait.
 */
function DeviceButton({ icon, label, enabled, showLabel, dimmed, onToggle }: DeviceButtonProps) {
  const { isBusy, run } = useOneAtATime();
  return (
    <IconTextButton
      className={styles.button}
      icon={icon}
      label={label}
      showLabel={showLabel}
      disabled={dimmed}
      isWaiting={isBusy}
      onTap={() => run(() => onToggle(!enabled))}
    />
  );
}

interface MeetingSpeakerButtonFaceProps {
  readonly speakerStatus: MeetingSpeakerButtonStatus;
  readonly showLabel?: boolean;
  readonly dimmed?: boolean;
  /**
   * Gets the status that was chosen. The button keeps none itself, so its face changes only once
   * the caller passes the new speakerStatus.
   */
  readonly onSpeakerStatus: (status: MeetingSpeakerButtonStatus) => unknown;
}

/** A tap offers where the others can be heard, and silence. */
export function MeetingSpeakerButtonFace(props: MeetingSpeakerButtonFaceProps) {
  const { speakerStatus, showLabel, dimmed, onSpeakerStatus } = props;
  const { t } = useTranslation("pages.meeting.widget.button.speaker_button");
  // Looking up the outputs and waiting for the sheet count as one run, so a second tap meanwhile
  // doesn't open a second sheet. isBusy isn't taken here, so the button doesn't look as if it
  // waits.
  const { run } = useOneAtATime();
  // One face for each status, since speakerStatus is looked up here without a fallback. DISABLE
  // and NO_GRANTED look alike.
  const faces = {
    [ENABLE_SPEAKER]: { icon: iconSpeaker, label: t("speaker", "扬声器") },
    [ENABLE_EARPIECE]: { icon: iconEarpiece, label: t("earpiece", "听筒") },
    [ENABLE_HEADPHONE]: { icon: iconHeadphone, label: t("headphone", "耳机") },
    [DISABLE]: { icon: iconSpeakerMute, label: t("muted", "已静音") },
    [NO_GRANTED]: { icon: iconSpeakerMute, label: t("muted", "已静音") },
  };
  const choose = async () => {
    // A failed lookup counts as no outputs: the sheet still opens, and then offers only silence.
    const outputs = await platform.audioOutputs().catch(() => []);
    const hasSpeaker = outputs.some(({ deviceId }) => deviceId === "speaker");
    // An entry is worded like its face unless it gets a label. DISABLE needs one, because its face
    // names a state, muted, while the sheet offers an act, to mute.
    const entry = (status: MeetingSpeakerButtonStatus, label = faces[status].label) => ({
      icon: faces[status].icon,
      label,
      checked: status === speakerStatus,
      // What the sheet resolves to is used as the status below, so a tap has nothing to do but
      // return its own.
      onTap: () => status,
    });
    // Earpiece and headphone have a face but no entry: they can be shown as the present output,
    // not chosen here. Under those, and under NO_GRANTED, no entry is checked.
    const status = await showActionSheet([
      ...(hasSpeaker ? [entry(ENABLE_SPEAKER)] : []),
      entry(DISABLE, t("mute", "静音")),
    ]);
    // A sheet that ends without a choice reports nothing, and the status stays as it was.
    if (status) onSpeakerStatus(status);
  };
  return (
    <IconTextButton
      className={styles.button}
      {...faces[speakerStatus]}
      showLabel={showLabel}
      disabled={dimmed}
      onTap={() => run(choose)}
    />
  );
}
