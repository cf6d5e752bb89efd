/*
 * Shows one incoming invitation as an alert dialog and lets the user answer it. The card looks up
 * who is asking, then picks the content by the kind of room: a call offers fixed ways to accept,
 * while a meeting lets the devices be set first. Both contents end in an `AnswerRow`, which sends
 * the answer; they differ in the `devices` they hand to it.
 */
import { useEffect, useState } from "react";
import { defaultSpeakerGet } from "~/actions/calls/audio_output";
import { plainName } from "~/base/plain_name";
import { AvatarImage } from "~/common/AvatarImage";
import { useTranslation } from "~/common/useTranslation";
import { PersonBackdrop } from "~/pages/meeting/calling/PersonBackdrop";
import { useCallPartner } from "~/pages/meeting/calling/useCallPartner";
import {
  MeetingCameraButtonFace,
  MeetingMicrophoneButtonFace,
  MeetingSpeakerButtonFace,
} from "~/pages/meeting/common/device_buttons";
import { isMeeting, isVideoCall } from "~/store/calls/room_kind";
import type { UiRtcRoomInvitation } from "~/store/records";
import { MeetingSpeakerButtonStatus, MeetingTrackButtonStatus } from "~/store/records/enums";
import { AnswerRow } from "./AnswerRow";
import styles from "./MeetingInvitationCard.module.css";

const { ENABLE, DISABLE } = MeetingTrackButtonStatus;

interface CardProps {
  readonly invitation: UiRtcRoomInvitation;
}

/** Someone calls, or asks me into a meeting. The card goes with its invitation. */
export function MeetingInvitationCard({ invitation }: CardProps) {
  const { operatorId, rtcRoomBase } = invitation.invitation;
  const { name, avatar } = useCallPartner(operatorId);
  // Both contents take the same props, so the choice can be made here once. The name is
  // capitalised because JSX would take a lower-case one for an HTML tag.
  const Content = isMeeting(rtcRoomBase) ? MeetingInvitation : CallInvitation;
  return (
    <div className={styles.card} role="alertdialog" aria-label={name}>
      <PersonBackdrop avatar={avatar} />
      <Content invitation={invitation} name={name} avatar={avatar} />
    </div>
  );
}

interface ContentProps extends CardProps, ReturnType<typeof useCallPartner> {}

/**
 * A video call can be accepted with or without the camera; a voice call leaves just the one
 * button.
 */
function CallInvitation({ invitation, name, avatar }: ContentProps) {
  const { t } = useTranslation("pages.meeting.meeting_invitation_card");
  const isVideo = isVideoCall(invitation.invitation.rtcRoomBase);
  // The microphone is on in either case, so the two ways differ by the camera alone: `byVideo`
  // carries ENABLE, `byVoice` DISABLE.
  const devices = (defaultCameraStatus: MeetingTrackButtonStatus) => ({
    defaultMicrophoneStatus: ENABLE,
    defaultCameraStatus,
  });
  const byVideo = { label: t("accept.camera", "视频接听"), devices: devices(ENABLE) };
  const byVoice = { label: t("accept.microphone", "语音接听"), devices: devices(DISABLE) };
  return (
    <>
      <div className={styles.caller}>
        <AvatarImage whose="user" image={avatar} size={60} radius={4} isAwaited={!name} />
        <div className={styles.texts}>
          <p className={styles.name} data-known={name ? true : undefined}>
            {name}
          </p>
          <p className={styles.wish}>
            {isVideo
              ? t("invitation.camera", "邀请你视频通话")
              : t("invitation.microphone", "邀请你语音通话")}
          </p>
        </div>
      </div>
      <AnswerRow
        invitationMsgId={invitation.invitationMsgId}
        acceptances={isVideo ? [byVideo, byVoice] : [byVoice]}
      />
    </>
  );
}

/**
 * Microphone and camera begin switched off, and the choices live in this card until the join
 * button passes them on.
 */
function MeetingInvitation({ invitation, name, avatar }: ContentProps) {
  const { t } = useTranslation("pages.meeting.meeting_invitation_card");
  const [isHeard, setHeard] = useState(false);
  const [isSeen, setSeen] = useState(false);
  // Undefined until the default has been fetched; the button shows DISABLE for that time.
  const [speaker, setSpeaker] = useState<Awaited<ReturnType<typeof defaultSpeakerGet>>>();
  // `void` keeps the promise from being returned, since React expects an effect to return nothing
  // or a cleanup function.
  useEffect(() => void defaultSpeakerGet().then(setSpeaker), []);
  // With the microphone tapped on and the camera left alone this gives ENABLE and DISABLE. While
  // `speaker` is undefined the spread adds no keys, and `AnswerRow` then fills in the default
  // speaker by itself.
  const devices = {
    defaultMicrophoneStatus: isHeard ? ENABLE : DISABLE,
    defaultCameraStatus: isSeen ? ENABLE : DISABLE,
    ...speaker,
  };
  // A change of the speaker status keeps the output device already loaded; before that the device
  // is set to undefined.
  return (
    <>
      <div className={styles.caller}>
        <AvatarImage whose="user" image={avatar} size={50} radius={4} isAwaited={!name} />
        <p className={styles.title}>
          {name && t("invitation.meeting", "{{name}}邀请你加入", { variables: { name } })}
        </p>
      </div>
      <p className={styles.room}>{plainName(invitation.invitation.rtcRoomBase.rtcRoomName)}</p>
      <div className={styles.devices}>
        <MeetingMicrophoneButtonFace enabled={isHeard} onToggle={async (on) => setHeard(on)} />
        <MeetingCameraButtonFace enabled={isSeen} onToggle={async (on) => setSeen(on)} />
        <MeetingSpeakerButtonFace
          speakerStatus={speaker?.defaultSpeakerStatus ?? MeetingSpeakerButtonStatus.DISABLE}
          onSpeakerStatus={(defaultSpeakerStatus) =>
            setSpeaker({ defaultAudioOutputDevice: undefined, ...speaker, defaultSpeakerStatus })
          }
        />
      </div>
      <AnswerRow
        invitationMsgId={invitation.invitationMsgId}
        acceptances={[{ label: t("common.join", "加入"), devices }]}
      />
    </>
  );
}
