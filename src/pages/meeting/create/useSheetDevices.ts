/*
 * Keeps the device choices of the sheet as local state and gives them out in two forms: `chosen`
 * for the request that enters the room, and the faces for the buttons. Switching the camera on
 * starts a preview; when that fails, the camera goes to NO_GRANTED, which its button shows as off.
 */
import { useState } from "react";
import type { RoomDevices } from "~/actions/calls/room_enter";
import { showErrorToast } from "~/base/toast";
import { useTranslation } from "~/common/useTranslation";
import type { UiRtcRoomCreateModal } from "~/store/records";
import { MeetingSpeakerButtonStatus, MeetingTrackButtonStatus } from "~/store/records/enums";
import { usePreviewTrack } from "./usePreviewTrack";

const { ENABLE, DISABLE, NO_GRANTED } = MeetingTrackButtonStatus;
const statusOf = (isOn: boolean) => (isOn ? ENABLE : DISABLE);

/** How my devices are to begin in the meeting. Only the camera is tried out before. */
export function useSheetDevices(sheet: UiRtcRoomCreateModal) {
  const { t } = useTranslation("pages.meeting.meeting_create");
  const [microphone, setMicrophone] = useState(DISABLE);
  const [camera, setCamera] = useState(DISABLE);
  // The sheet's value is only the starting point; later changes to it don't reach this state.
  const [speaker, setSpeaker] = useState(sheet.speakerStatus);
  const cameraFailureTell = () =>
    showErrorToast(t("check_camera_permission", "请检查摄像头权限是否开启"));
  const preview = usePreviewTrack(camera === ENABLE, () => {
    // Leaving ENABLE also turns the preview hook off, so its effect cleans up.
    setCamera(NO_GRANTED);
    cameraFailureTell();
  });
  const chosen: RoomDevices = {
    defaultMicrophoneStatus: microphone,
    defaultCameraStatus: camera,
    defaultSpeakerStatus: speaker,
    defaultAudioOutputDevice: sheet.audioOutputDevice,
  };
  return {
    chosen,
    preview,
    microphoneFace: {
      enabled: microphone === ENABLE,
      onToggle: async (isOn: boolean) => setMicrophone(statusOf(isOn)),
    },
    cameraFace: {
      enabled: camera === ENABLE,
      // Once the camera is NO_GRANTED, a tap repeats the toast and leaves the state alone.
      onToggle: async (isOn: boolean) =>
        camera === NO_GRANTED ? cameraFailureTell() : setCamera(statusOf(isOn)),
    },
    speakerFace: {
      speakerStatus: speaker,
      onSpeakerStatus: (status: MeetingSpeakerButtonStatus) => {
        // A refused speaker is told but not stored, so the earlier choice stays in `chosen`.
        if (status !== MeetingSpeakerButtonStatus.NO_GRANTED) return setSpeaker(status);
        showErrorToast(t("check_speaker_permission", "请检查扬声器权限是否开启"));
      },
    },
  };
}
