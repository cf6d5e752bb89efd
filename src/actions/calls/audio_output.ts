import { platform } from "~/platform";
import { MeetingSpeakerButtonStatus } from "~/store/records/enums";

/** How a room is heard at first: in a headset when there is one. */
export async function defaultSpeakerGet() {
  const outputs = await platform.audioOutputs().catch(() => []);
  const speaker = outputs.find(({ deviceId }) => deviceId === "speaker");
  const headset = outputs.find(({ deviceId }) => !["speaker", "earpiece"].includes(deviceId));
  const { ENABLE_HEADPHONE, ENABLE_SPEAKER, DISABLE } = MeetingSpeakerButtonStatus;
  return {
    defaultSpeakerStatus: headset ? ENABLE_HEADPHONE : speaker ? ENABLE_SPEAKER : DISABLE,
    defaultAudioOutputDevice: (headset ?? speaker)?.deviceId,
  };
}
